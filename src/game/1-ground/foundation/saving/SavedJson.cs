using System.Text.Json;

namespace Tollaven;

/// <summary>Reads records from a saved game. Any of them may be damaged.</summary>
public static class SavedJson
{
    /// <summary>Makes a record count as damaged if one of its values is missing.</summary>
    public static readonly JsonSerializerOptions Complete =
        new() { RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true };

    /// <summary>Null if the text is damaged.</summary>
    public static T? Read<T>(string text, JsonSerializerOptions? format = null) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, format);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Keeps a copy of a damaged text in the store, because the next save overwrites the original.</summary>
    public static void KeepDamaged(string key, string text, string what)
    {
        Game.Log.Warning($"Not all of the saved {what} could be read.");
        Game.Store.Set(key + ".damaged", text);
    }
}

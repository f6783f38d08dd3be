using System.Text.Json;

namespace Tollaven;

/// <summary>Reads the records of a saved game, any of which may be damaged.</summary>
public static class SavedJson
{
    /// <summary>For records that are of no use with a value missing.</summary>
    public static readonly JsonSerializerOptions Complete =
        new() { RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true };

    /// <summary>Null when the text is no such record.</summary>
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

    /// <summary>The text as it was found stays in the store, whatever is saved under its key from now on.</summary>
    public static void KeepDamaged(string key, string text, string what)
    {
        Game.Log.Warning($"Not all of the saved {what} could be read.");
        Game.Store.Set(key + ".damaged", text);
    }
}

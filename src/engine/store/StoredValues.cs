using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tollaven.Engine;

/// <summary>What stands in a store's file.</summary>
sealed record StoredValues(
    SortedDictionary<string, int> Ints, SortedDictionary<string, float> Floats, SortedDictionary<string, string> Texts)
{
    // One number that is none must not keep all others from being saved.
    static readonly JsonSerializerOptions Format = new() { NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    public static StoredValues None() => new([], [], []);

    public string ToJson() => JsonSerializer.Serialize(this, Format);

    /// <summary>Null when the text is no store at all. A value of the wrong kind is left out, and then it is not whole.</summary>
    public static StoredValues? Parse(string text, out bool isWhole)
    {
        isWhole = false;
        try
        {
            using var document = JsonDocument.Parse(text);
            var (root, values) = (document.RootElement, None());
            isWhole = Fill(values.Ints, root.GetProperty(nameof(Ints)))
                & Fill(values.Floats, root.GetProperty(nameof(Floats)))
                & Fill(values.Texts, root.GetProperty(nameof(Texts)));
            return values;
        }
        catch (Exception problem) when (problem is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return null;
        }
    }

    static bool Fill<T>(SortedDictionary<string, T> kind, JsonElement entries)
    {
        var isWhole = true;
        foreach (var entry in entries.EnumerateObject())
        {
            try
            {
                kind[entry.Name] = entry.Value.Deserialize<T>(Format) ?? throw new JsonException();
            }
            catch (JsonException)
            {
                isWhole = false;
            }
        }
        return isWhole;
    }
}

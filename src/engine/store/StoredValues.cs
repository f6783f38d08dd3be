using System.Buffers;
using System.Globalization;
using System.Text.Json;

namespace Tollaven.Engine;

/// <summary>The contents of a store's file.</summary>
sealed class StoredValues
{
    // Reused for every save. The file of an advanced game is so large that new buffers would cause long garbage collections more often.
    readonly ArrayBufferWriter<byte> written = new();

    public Dictionary<string, int> Ints { get; } = [];
    public Dictionary<string, float> Floats { get; } = [];
    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>In UTF-8. The span is only valid until the next call.</summary>
    public ReadOnlySpan<byte> ToJson()
    {
        written.ResetWrittenCount();
        using var json = new Utf8JsonWriter(written);
        json.WriteStartObject();
        Write(nameof(Ints), Ints, json.WriteNumber);
        Write(nameof(Floats), Floats, WriteFloat);
        Write(nameof(Texts), Texts, json.WriteString);
        json.WriteEndObject();
        json.Flush();
        return written.WrittenSpan;

        void Write<T>(string name, Dictionary<string, T> kind, Action<string, T> write)
        {
            json.WriteStartObject(name);
            foreach (var (key, value) in kind)
                write(key, value);
            json.WriteEndObject();
        }

        // JSON has no NaN or infinity, and a single one must not keep everything else from being saved.
        void WriteFloat(string key, float value)
        {
            if (float.IsFinite(value))
                json.WriteNumber(key, value);
            else
                json.WriteString(key, value.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Null if the text isn't a store. Values of the wrong type are left out.</summary>
    /// <param name="isWhole">False if anything could not be read.</param>
    public static StoredValues? Parse(string text, out bool isWhole)
    {
        isWhole = false;
        try
        {
            using var document = JsonDocument.Parse(text);
            var (root, values) = (document.RootElement, new StoredValues());
            isWhole = Fill(values.Ints, root.GetProperty(nameof(Ints)), value => value.GetInt32())
                & Fill(values.Floats, root.GetProperty(nameof(Floats)), ReadFloat)
                & Fill(values.Texts, root.GetProperty(nameof(Texts)), value => value.GetString() ?? throw new FormatException());
            return values;
        }
        catch (Exception problem) when (problem is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return null;
        }
    }

    static float ReadFloat(JsonElement value) =>
        value.ValueKind == JsonValueKind.String && value.GetString() is ("NaN" or "Infinity" or "-Infinity") and var named
            ? float.Parse(named, CultureInfo.InvariantCulture)
            : value.GetSingle();

    static bool Fill<T>(Dictionary<string, T> kind, JsonElement entries, Func<JsonElement, T> read)
    {
        var isWhole = true;
        foreach (var entry in entries.EnumerateObject())
        {
            try
            {
                kind[entry.Name] = read(entry.Value);
            }
            catch (Exception problem) when (problem is FormatException or InvalidOperationException)
            {
                isWhole = false;
            }
        }
        return isWhole;
    }
}

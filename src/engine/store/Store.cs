using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tollaven.Engine;

/// <summary>Numbers and texts under a key. Set at once in memory; on disk only after Save, and then everything together.</summary>
public sealed class Store
{
    sealed record Saved(SortedDictionary<string, int> Ints, SortedDictionary<string, float> Floats, SortedDictionary<string, string> Texts);

    // One number that is none must not keep all others from being saved.
    static readonly JsonSerializerOptions Format = new() { NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    readonly string path;
    Saved values;

    /// <summary>Opens a folder's store. A file that can't be read, and has no readable backup, is set aside for good.</summary>
    public Store(string folder)
    {
        path = Path.Combine(folder, "store.json");
        if (AtomicSaveFile.TryReadAllText(path, text => Read(text) != null, out var text))
            values = Read(text!)!;
        else
        {
            values = new([], [], []);
            if (File.Exists(path))
                File.Move(path, $"{path}.damaged-{DateTime.UtcNow:yyyyMMddHHmmss}", overwrite: true);
        }
    }

    /// <summary>Something was set that is not on disk yet.</summary>
    public bool IsOwed { get; private set; }

    public bool Has(string key) => values.Ints.ContainsKey(key) || values.Floats.ContainsKey(key) || values.Texts.ContainsKey(key);

    public int Get(string key, int otherwise) => values.Ints.GetValueOrDefault(key, otherwise);
    public float Get(string key, float otherwise) => values.Floats.GetValueOrDefault(key, otherwise);
    public string Get(string key, string otherwise) => values.Texts.GetValueOrDefault(key) ?? otherwise;
    public bool Get(string key, bool otherwise) => Get(key, otherwise ? 1 : 0) != 0;

    /// <summary>For numbers that would do harm outside their bounds: anybody can write into the file.</summary>
    public int Get(string key, int otherwise, int least, int most) => Math.Clamp(Get(key, otherwise), least, most);
    public float Get(string key, float otherwise, float least, float most) =>
        Get(key, otherwise) is var value && float.IsNaN(value) ? otherwise : Math.Clamp(value, least, most);

    /// <summary>A moment in UTC, kept as its ticks. One that is missing or can't be read lies before all others.</summary>
    public DateTime GetInstant(string key) => long.TryParse(Get(key, "0"), CultureInfo.InvariantCulture, out var ticks)
        ? new(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc)
        : default;

    public void SetInstant(string key, DateTime utc) => Set(key, utc.Ticks.ToString(CultureInfo.InvariantCulture));
    public void Set(string key, int value) => Set(values.Ints, key, value);
    public void Set(string key, float value) => Set(values.Floats, key, value);
    public void Set(string key, string value) => Set(values.Texts, key, value);
    public void Set(string key, bool value) => Set(key, value ? 1 : 0);

    void Set<T>(SortedDictionary<string, T> kind, string key, T value)
    {
        var known = kind.TryGetValue(key, out var old);
        if (known && EqualityComparer<T>.Default.Equals(old, value))
            return;
        if (!known)
            Delete(key); // a key has one kind of value
        kind[key] = value;
        IsOwed = true;
    }

    public void Delete(string key) => IsOwed |= values.Ints.Remove(key) | values.Floats.Remove(key) | values.Texts.Remove(key);

    public void Clear()
    {
        values = new([], [], []);
        IsOwed = true;
    }

    /// <summary>Writes everything at once. False when the disk refused: it stays owed.</summary>
    public bool Save()
    {
        if (IsOwed && AtomicSaveFile.TryWriteAllText(path, JsonSerializer.Serialize(values, Format)))
            IsOwed = false;
        return !IsOwed;
    }

    static Saved? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Saved>(text, Format) is { Ints: not null, Floats: not null, Texts: not null } saved
                ? saved
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

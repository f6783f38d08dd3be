using System.Globalization;

namespace Tollaven.Engine;

/// <summary>Numbers and texts under a key. Set at once in memory; on disk only after Save, and then everything together.</summary>
public sealed class Store
{
    readonly string path;
    /// <summary>Files that could not be read, or not all of them. Nothing is written before there is a copy of each.</summary>
    readonly List<string> damaged = [];
    StoredValues values;

    /// <summary>
    /// Opens the store of a folder, or its backup. Throws when there is one that can't be opened just now, or neither read nor set aside.
    /// </summary>
    public Store(string folder)
    {
        path = Path.Combine(folder, "store.json");
        var found = Read(path);
        if (found == null && File.Exists(path))
            AtomicSaveFile.KeepBackupOf(path);
        try
        {
            var backup = Read(path + ".bak");
            found ??= backup;
        }
        catch (Exception problem) when (found != null && problem is IOException or UnauthorizedAccessException)
        {
            // A backup that nobody needs today keeps nobody from playing.
        }
        values = found ?? new();
        IsOwed = damaged.Count > 0;
        IsNew = found == null && damaged.Count == 0;
        if (found == null && damaged.Count > 0)
            LostGame = SetAside();
    }

    /// <summary>Where the old file lies, when nothing of it could be read and this store began empty.</summary>
    public string? LostGame { get; }
    /// <summary>No game had been saved when it was opened, or it was cleared since.</summary>
    public bool IsNew { get; private set; }
    /// <summary>The disk did not take the last save.</summary>
    public bool IsRefused { get; private set; }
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

    void Set<T>(Dictionary<string, T> kind, string key, T value)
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
        IsNew = true;
        values = new();
        IsOwed = true;
    }

    /// <summary>Writes everything at once. False when the disk refused: it stays owed.</summary>
    public bool Save()
    {
        if (IsOwed)
            IsRefused = IsOwed = !(TrySetAside() && AtomicSaveFile.TryWriteAllBytes(path, values.ToJson()));
        return !IsOwed;
    }

    StoredValues? Read(string file)
    {
        if (!File.Exists(file))
            return null;
        var read = StoredValues.Parse(File.ReadAllText(file), out var isWhole);
        if (!isWhole)
            damaged.Add(file);
        return read;
    }

    bool TrySetAside()
    {
        try
        {
            SetAside();
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Copies the damaged files, and answers where the first of them lies now.</summary>
    string? SetAside()
    {
        string? first = null;
        for (; damaged.Count > 0; damaged.RemoveAt(0))
        {
            if (!File.Exists(damaged[0]))
                continue;
            var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{damaged[0]}.damaged-{number}")
                .First(name => !Path.Exists(name));
            File.Copy(damaged[0], aside);
            first ??= aside;
        }
        return first;
    }
}

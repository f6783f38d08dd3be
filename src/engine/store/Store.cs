using System.Globalization;

namespace Tollaven.Engine;

/// <summary>Numbers and texts by key. Set only changes them in memory. Save writes all of them to disk at once.</summary>
public sealed class Store
{
    readonly string path;
    /// <summary>Files that could not be read completely. Each is copied before anything is written.</summary>
    readonly List<string> damaged = [];
    StoredValues values;
    bool hasChanged; // since the last save began; other threads must not set this, or a change at the same moment could be forgotten

    /// <summary>
    /// Opens the store of a folder, or its backup if it is damaged. Throws if the file can't be opened at the moment, or if nothing
    /// could be read and the damaged files can't be copied.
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
            // The backup isn't needed, so this must not keep the player from playing.
        }
        values = found ?? new();
        hasChanged = damaged.Count > 0;
        IsNew = found == null && damaged.Count == 0;
        if (found == null && damaged.Count > 0)
            LostGame = CopyDamagedFiles();
    }

    /// <summary>Path to a copy of the damaged file, if nothing could be read and this store began empty. Otherwise null.</summary>
    public string? LostGame { get; }
    /// <summary>True if there was no saved game when the store was opened, or if it has been cleared since.</summary>
    public bool IsNew { get; private set; }
    /// <summary>True if the last save failed.</summary>
    public bool HasSaveFailed { get; private set; }
    /// <summary>True once the last save has reached the disk.</summary>
    public bool IsSaved => !SaveQueue.IsBusy && !HasSaveFailed;
    /// <summary>True if there are changes that are neither on the disk nor on their way to it.</summary>
    public bool HasUnsavedChanges => hasChanged || HasSaveFailed;

    public bool Has(string key) => values.Ints.ContainsKey(key) || values.Floats.ContainsKey(key) || values.Texts.ContainsKey(key);

    public int Get(string key, int otherwise) => values.Ints.GetValueOrDefault(key, otherwise);
    public float Get(string key, float otherwise) => values.Floats.GetValueOrDefault(key, otherwise);
    public string Get(string key, string otherwise) => values.Texts.GetValueOrDefault(key) ?? otherwise;
    public bool Get(string key, bool otherwise) => Get(key, otherwise ? 1 : 0) != 0;

    /// <summary>Clamps the number. For values that would do harm outside their bounds, because anybody can edit the file.</summary>
    public int Get(string key, int otherwise, int least, int most) => Math.Clamp(Get(key, otherwise), least, most);
    public float Get(string key, float otherwise, float least, float most) =>
        Get(key, otherwise) is var value && float.IsNaN(value) ? otherwise : Math.Clamp(value, least, most);

    /// <summary>A time in UTC, stored as ticks. If it is missing or can't be read, the earliest possible time.</summary>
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
        hasChanged = true;
    }

    public void Delete(string key) => hasChanged |= values.Ints.Remove(key) | values.Floats.Remove(key) | values.Texts.Remove(key);

    public void Clear()
    {
        IsNew = true;
        values = new();
        hasChanged = true;
    }

    /// <summary>Writes everything at once, and waits for the disk. Returns false if that failed. The next call then tries again.</summary>
    public bool Save()
    {
        SaveQueue.Finish(); // a save that is under way may fail, and is then repeated
        SaveInBackground();
        SaveQueue.Finish();
        return !HasUnsavedChanges;
    }

    /// <summary>Like <see cref="Save"/>, but doesn't wait for the disk. <see cref="HasSaveFailed"/> tells later if it failed.</summary>
    public void SaveInBackground()
    {
        if (!HasUnsavedChanges)
            return;
        if (!TryCopyDamagedFiles())
        {
            HasSaveFailed = true;
            return;
        }
        hasChanged = false;
        SaveQueue.Add(path, values.ToJson(), wasSaved => HasSaveFailed = !wasSaved);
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

    bool TryCopyDamagedFiles()
    {
        try
        {
            CopyDamagedFiles();
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Copies the damaged files. Returns the path to the first copy.</summary>
    string? CopyDamagedFiles()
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

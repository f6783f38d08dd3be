namespace Tollaven;

/// <summary>What a family of lessons remembers between two visits: flags and counts, by name.</summary>
public sealed class LessonFlags(string prefix)
{
    readonly Dictionary<string, string> keys = [];

    /// <summary>A flag's key in the store. It may be asked for in every frame.</summary>
    public string Key(string name) => keys.TryGetValue(name, out var key) ? key : keys[name] = prefix + name;

    public int Count(string name) => Game.Store.Get(Key(name), 0);
    public bool Saved(string name) => Count(name) != 0;

    /// <summary>Inside a batch, it is one write with the deed it tells of.</summary>
    public void Save(string name, int value = 1)
    {
        if (Count(name) == value)
            return;
        Game.Store.Set(Key(name), value);
        StationPreferenceBatch.Save();
    }
}

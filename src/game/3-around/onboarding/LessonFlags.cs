namespace Tollaven;

/// <summary>Flags and counts that a group of lessons saves, by name.</summary>
public sealed class LessonFlags(string prefix)
{
    readonly Dictionary<string, string> keys = [];

    /// <summary>A flag's key in the store. Cached, because lessons read their flags in every frame.</summary>
    public string Key(string name) => keys.TryGetValue(name, out var key) ? key : keys[name] = prefix + name;

    public int Count(string name) => Game.Store.Get(Key(name), 0);
    public bool Saved(string name) => Count(name) != 0;

    /// <summary>Call this inside the batch that saves the event itself, so that both are written together.</summary>
    public void Save(string name, int value = 1)
    {
        if (Count(name) == value)
            return;
        Game.Store.Set(Key(name), value);
        StationPreferenceBatch.Save();
    }
}

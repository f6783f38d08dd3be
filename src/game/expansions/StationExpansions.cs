namespace Tollaven;

/// <summary>Which businesses around the station the player owns.</summary>
public static class StationExpansions
{
    static readonly Dictionary<string, string> keys = [];

    /// <summary>The businesses that can be bought, and from which level on. All others are still to come.</summary>
    public static readonly Dictionary<string, int> Levels = [];

    public static int? LevelFor(string id) => Levels.TryGetValue(id, out var level) ? level : null;

    public static bool IsOwned(string id) =>
        Game.Store.Get(keys.TryGetValue(id, out var key) ? key : keys[id] = "StationExpansion." + id, false);
}

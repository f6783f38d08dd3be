namespace Tollaven;

/// <summary>Which businesses around the station the player owns.</summary>
public static class StationExpansions
{
    static readonly Dictionary<string, string> keys = [];

    public static bool IsOwned(string id) =>
        Game.Store.Get(keys.TryGetValue(id, out var key) ? key : keys[id] = "StationExpansion." + id, false);
}

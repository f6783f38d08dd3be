using Tollaven.Engine;
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>Which businesses around the station the player owns, how he buys one, and how it comes to stand there.</summary>
public static class StationExpansions
{
    public enum State { ComingSoon, LevelLocked, NotBuilt, Ready, Owned }

    static readonly List<(string Id, Action Build)> builders = [];

    /// <summary>One more business is owned, and it stands.</summary>
    public static Signal Changed { get; } = Game.Signal();

    public static bool IsOwned(string id) => Find(id) is { } entry && Game.Store.Get(entry.ownedKey, false);

    /// <summary>Whether there is anything that buying it would bring.</summary>
    public static bool HasContent(string id)
    {
        foreach (var builder in builders)
        {
            if (builder.Id == id)
                return true;
        }
        return false;
    }

    public static State StateOf(Entry entry, int level) =>
        entry.comingSoon ? State.ComingSoon
        : IsOwned(entry.id) ? State.Owned
        : entry.requiredLevel > level ? State.LevelLocked
        : HasContent(entry.id) ? State.Ready
        : State.NotBuilt;

    /// <summary>
    /// For the station's builders. A business that is owned is built now, any other in the moment it is bought.
    /// Where one has several builders, they run in the order in which they were named.
    /// </summary>
    /// <param name="folders">Such as "models/wash": they are read ahead, so that the purchase does not wait for the disk.</param>
    public static void WhenOwned(string id, Action build, params string[] folders)
    {
        builders.Add((id, build));
        Game.App.Assets.Preload(Game.App.Assets.FilesIn(folders));
        if (IsOwned(id))
            build();
    }

    /// <summary>Price and ownership reach the disk in one write. If it cannot be bought, nothing changes.</summary>
    public static bool TryUnlock(Entry entry, int level, CurrencyBaseManager wallet, Element? origin = null)
    {
        if (StateOf(entry, level) != State.Ready || !wallet.CanPay(entry.price))
            return false;
        using var batch = StationPreferenceBatch.Begin();
        wallet.IncreaseCurrencyAndSave(-entry.price, "expansion_" + entry.id, origin, showInDayStatistics: true);
        Grant(entry.id);
        return true;
    }

    /// <summary>The player owns it from now on, at any level and for nothing.</summary>
    public static void Grant(string id)
    {
        if (Find(id) is not { comingSoon: false } entry)
            throw new ArgumentException($"No business for sale is called \"{id}\".");
        if (IsOwned(id))
            return;
        using var batch = StationPreferenceBatch.Begin();
        Game.Store.Set(entry.ownedKey, true);
        StationPreferenceBatch.Save();
        foreach (var builder in builders.FindAll(builder => builder.Id == id))
            builder.Build();
        Changed.Raise();
    }

    public static void Reset() => builders.Clear();
}

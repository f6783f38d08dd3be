using Tollaven.Engine;
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>Knows which businesses the player owns, sells them, and has them built.</summary>
public static class StationExpansions
{
    public enum State { LevelLocked, NotBuilt, Ready, Owned }

    static readonly List<(string Id, Action Build)> builders = [];

    /// <summary>Raised when the player owns another business and it has been built.</summary>
    public static Signal Changed { get; } = Game.Signal();

    public static bool IsOwned(string id) => Find(id) is { } entry && Game.Store.Get(entry.ownedKey, false);

    /// <summary>True if a function that builds this business is registered.</summary>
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
        IsOwned(entry.id) ? State.Owned
        : entry.requiredLevel > level ? State.LevelLocked
        : HasContent(entry.id) ? State.Ready
        : State.NotBuilt;

    /// <summary>
    /// Registers a function that builds a business. It is called now if the player owns the business, otherwise as soon as they buy it. If
    /// a business has several functions, they run in the order in which they were registered.
    /// </summary>
    /// <param name="folders">
    /// Folders such as "models/wash". Their files are read in advance, so that the purchase doesn't wait for the disk.
    /// </param>
    public static void WhenOwned(string id, Action build, params string[] folders)
    {
        builders.Add((id, build));
        Game.App.Assets.Preload(Game.App.Assets.FilesIn(folders));
        if (IsOwned(id))
            build();
    }

    /// <summary>
    /// Buys a business. Payment and ownership are saved in a single write. Returns false and changes nothing if it can't be bought.
    /// </summary>
    public static bool TryUnlock(Entry entry, int level, CurrencyBaseManager wallet, Element? origin = null)
    {
        if (StateOf(entry, level) != State.Ready || !wallet.CanPay(entry.price))
            return false;
        using var batch = StationPreferenceBatch.Begin();
        wallet.IncreaseCurrencyAndSave(-entry.price, "expansion_" + entry.id, origin, showInDayStatistics: true);
        Grant(entry.id);
        return true;
    }

    /// <summary>Gives the player a business for free, at any level.</summary>
    public static void Grant(string id)
    {
        var entry = Find(id) ?? throw new ArgumentException($"No business is called \"{id}\".");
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

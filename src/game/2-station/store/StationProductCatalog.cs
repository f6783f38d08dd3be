using Tollaven.Engine;

namespace Tollaven;

/// <summary>Everything that players can buy for real money.</summary>
public static class StationProductCatalog
{
    public const string RemoveAdsProductId = "no_ads";

    const int MostAtOnce = 10000;

    public sealed record Offer(string Id, string Title, decimal Usd)
    {
        public int Cash { get; init; }
        public int Energy { get; init; }
        public int Chips { get; init; }
        public bool NoAds { get; init; }
        /// <summary>The workers who are hired for good.</summary>
        public string[] Workers { get; init; } = [];

        /// <summary>True if the offer can only be bought once.</summary>
        public bool IsPermanent => NoAds || Workers.Length > 0;
    }

    static readonly string[]
        market = [CashierWorker.Data.name, StockerWorker.Data.name],
        fuel = [FuelWorker.First.name, FuelWorker.Second.name],
        all = [.. market, .. fuel];

    public static readonly Offer[] Workers =
    [
        .. StaffArea.Team.Select(ForGood),
        new("double_worker_1", "MARKET TEAM", 7.99m) { Workers = market },
        new("double_worker_2", "FUEL TEAM", 7.99m) { Workers = fuel },
        new("all_team_1", "ALL TEAM", 12.99m) { Workers = all },
        .. StationExpansionCatalog.workers.Select(ForGood),
    ];

    public static readonly Offer[] Limited =
    [
        new("combo_pack_1", "CASHIER", 7.99m) { Cash = 500, Chips = 5000, NoAds = true, Workers = [CashierWorker.Data.name] },
        new("combo_pack_2", "STOCKER", 7.99m) { Cash = 500, Chips = 5000, NoAds = true, Workers = [StockerWorker.Data.name] },
        new("elite_pack_1", "FUEL TEAM", 12.99m) { Cash = 1000, Chips = 10000, NoAds = true, Workers = fuel },
        new("mega_pack_1", "ALL TEAM", 19.99m) { Cash = 2000, Chips = 20000, NoAds = true, Workers = all },
    ];

    public static readonly Offer[] All =
    [
        .. Workers,
        .. Limited,
        new(RemoveAdsProductId, "NO ADS", 4.99m) { NoAds = true },
        .. Packs("cash", "MONEY", [(450, 0.99m), (2500, 2.99m), (5750, 4.99m), (10000, 7.99m), (30000, 14.99m), (75000, 24.99m)],
            (offer, n) => offer with { Cash = n }),
        .. Packs("energy", "ENERGY", [(100, 0.99m), (500, 2.99m), (1000, 4.99m), (2250, 7.99m), (5000, 14.99m), (10000, 24.99m)],
            (offer, n) => offer with { Energy = n }),
        .. Packs("chips", "CHIPS", [(1000, 0.99m), (5000, 2.99m), (10000, 4.99m), (25000, 9.99m), (50000, 19.99m), (100000, 34.99m)],
            (offer, n) => offer with { Chips = n }),
    ];

    static Offer ForGood(WorkerData worker) => new(worker.identifier, worker.StoreTitle, worker.Usd) { Workers = [worker.name] };

    static IEnumerable<Offer> Packs(string id, string title, (int Amount, decimal Usd)[] sizes, Func<Offer, int, Offer> fill) =>
        sizes.Select(size => fill(
            new($"{id}_{size.Amount}", $"{StationCurrencyFormatter.Amount(size.Amount)} {title}", size.Usd), size.Amount));

    static readonly Dictionary<string, Offer> byId = All.ToDictionary(offer => offer.Id);

    /// <summary>Raised within the write that hands over a purchase. Workers then check whether they were hired for good.</summary>
    public static Signal Granted { get; } = Game.Signal();

    public static Offer? Find(string id) => byId.GetValueOrDefault(id);

    /// <summary>True if the player owns the offer, or has hired all its workers for good one by one.</summary>
    public static bool IsOwned(Offer? offer) => offer is { IsPermanent: true } && (
        Game.Store.Get(OwnedKey(offer), false) ||
        offer.Workers.Length > 0 && offer.Workers.All(worker => Game.Store.Get(WorkerShift.ForeverKey(worker), false)) ||
        offer.Id == RemoveAdsProductId && Adverts.NoAdsBought);

    static string OwnedKey(Offer offer) => "IAP.Owned." + offer.Id;

    /// <summary>
    /// Gives the player what they bought, in a single write. Returns true if they have it now, even from an earlier call. Returns false if
    /// the purchase is not valid or the station isn't open yet.
    /// </summary>
    public static bool Grant(string productId, string transactionId, int quantity)
    {
        if (Find(productId) is not { } offer || quantity < 1 || quantity > (offer.IsPermanent ? 1 : MostAtOnce) ||
            string.IsNullOrWhiteSpace(transactionId) || !Bundle.CanBePaid)
            return false;
        var marker = $"IAP.StationGranted.{productId}.{transactionId}";
        if (Game.Store.Has(marker))
            return true;

        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Set(marker, true);
        var units = Game.Store.Get(OwnedKey(offer), false) ? 0 : quantity;
        if (offer.IsPermanent)
            Game.Store.Set(OwnedKey(offer), true);
        foreach (var worker in offer.Workers)
            Game.Store.Set(WorkerShift.ForeverKey(worker), true);
        if (offer.NoAds)
            Adverts.RemoveAds();
        new Bundle(units * offer.Cash, units * offer.Energy, units * offer.Chips).Pay("in_app_purchase", chipSource: "iap");
        Granted.Raise();
        return true;
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The store on the quay, where the crews of boats shop and serve themselves. There is none until it is bought.</summary>
public sealed class HarbourMarket(OrderManager orders, StoreSlots slots, HarbourCheckout[] checkouts) : Singleton<HarbourMarket>
{
    public const string ShelfId = "harbour_shelf", FreezerId = "harbour_freezer";
    /// <summary>The quay with its piers, and the pavement where deliveries arrive, with some room around it.</summary>
    public static readonly Box Ground = new(new(-16, -1, 23), new(22, 3, 56));

    public readonly StoreSlots slots = slots;
    public readonly HarbourCheckout[] checkouts = checkouts;
    /// <summary>Everybody who is ashore.</summary>
    public readonly List<CustomerAI> shoppers = [];
    readonly OrderManager orders = orders;

    public static OrderManager? Orders => Instance?.orders;
    public static MarketStock Stock => TollavenMarketComponents.Instance!.harbour;
    /// <summary>How many have paid since the game was started.</summary>
    public int Sales { get; private set; }

    /// <summary>A cabinet that stands there is the boat market's, and so is a box that lies there.</summary>
    public static bool Serves(Vector3 place) => Ground.Holds(place.Flat(0));

    /// <summary>The one with the shortest line, and of two alike the first. The first is always open.</summary>
    public HarbourCheckout FreeCheckout() => checkouts.Where(checkout => checkout.IsLive).MinBy(checkout => checkout.LineLength)!;

    protected override void Started() => HarbourBaskets.Unpack();

    /// <summary>His goods become money in one write.</summary>
    public void Book(CustomerAI shopper, Vector3 at)
    {
        using var _ = StationPreferenceBatch.Begin();
        shopper.hasPaid = true;
        HarbourBaskets.Save(shoppers);
        CheckoutCounter.Book(shopper.bill, at, showUI: false, flight: false);
        Sales++;
    }
}

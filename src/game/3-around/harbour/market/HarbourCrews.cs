using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The crews of boats that shop at the boat market, and where they serve themselves.</summary>
public sealed class HarbourCrews(HarbourCheckout[] checkouts) : Singleton<HarbourCrews>
{
    public readonly HarbourCheckout[] checkouts = checkouts;
    /// <summary>Everybody who is ashore.</summary>
    public readonly List<CustomerAI> shoppers = [];

    /// <summary>How many have paid since the game was started.</summary>
    public int Sales { get; private set; }

    /// <summary>The checkout with the shortest line, and of two alike the first. The first is always open.</summary>
    public HarbourCheckout FreeCheckout() => checkouts.Where(checkout => checkout.IsLive).MinBy(checkout => checkout.LineLength)!;

    protected override void Started() => HarbourBaskets.Unpack();

    /// <summary>A shopper's goods become money in one write.</summary>
    public void Book(CustomerAI shopper, Vector3 at)
    {
        using var _ = StationPreferenceBatch.Begin();
        shopper.hasPaid = true;
        HarbourBaskets.Save(shoppers);
        CheckoutCounter.Book(shopper.bill, at, showUI: false, flight: false);
        Sales++;
    }
}

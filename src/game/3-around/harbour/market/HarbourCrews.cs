using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The boat crews that are shopping at the boat market, and its self-checkouts.</summary>
public sealed class HarbourCrews(HarbourCheckout[] checkouts) : Singleton<HarbourCrews>
{
    public readonly HarbourCheckout[] checkouts = checkouts;
    /// <summary>All crew members who are ashore.</summary>
    public readonly List<CustomerAI> shoppers = [];

    /// <summary>The number of shoppers who have paid since the game was started.</summary>
    public int Sales { get; private set; }

    /// <summary>The open checkout with the shortest queue. The first checkout is always open, so there is always one.</summary>
    public HarbourCheckout FreeCheckout() => checkouts.Where(checkout => checkout.IsLive).MinBy(checkout => checkout.LineLength)!;

    protected override void Started() => HarbourBaskets.Unpack();

    /// <summary>Takes a shopper's payment. The money and the emptied basket are saved in a single write.</summary>
    public void Book(CustomerAI shopper, Vector3 at)
    {
        using var _ = StationPreferenceBatch.Begin();
        shopper.hasPaid = true;
        HarbourBaskets.Save(shoppers);
        CheckoutCounter.Book(shopper.bill, at, showUI: false, flight: false);
        Sales++;
    }
}

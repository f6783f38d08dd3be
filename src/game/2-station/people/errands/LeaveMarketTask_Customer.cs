using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shopper leaves the market and walks away until the player can't see them.</summary>
public sealed class LeaveMarketTask_Customer(CustomerAI customer) : CustomerTask(customer)
{
    const int MostWalks = 3; // after this many walks, the shopper disappears even if the player is looking

    public override bool IsLeaving => true;

    public override IEnumerator<Wait> Run()
    {
        for (var i = 0; i < MostWalks; i++)
        {
            var exit = The.Customers.WayOut(customer.Node.WorldPosition);
            yield return Wait.For(customer.WalkTo(exit, 0.5f));
            if (!Townspeople.IsInSight(customer.Node.WorldPosition))
                break;
        }
    }
}

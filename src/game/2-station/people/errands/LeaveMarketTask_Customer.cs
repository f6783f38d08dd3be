using Tollaven.Engine;

namespace Tollaven;

/// <summary>On his way home, with a full bag or with empty hands.</summary>
public sealed class LeaveMarketTask_Customer(CustomerAI customer) : CustomerTask(customer)
{
    const int Detours = 3; // for whoever is watched all the way

    public override bool IsLeaving => true;

    public override IEnumerator<Wait> Run()
    {
        for (var i = 0; i < Detours; i++)
        {
            var exit = The.Customers.WayOut(customer.Node.WorldPosition);
            yield return Wait.For(customer.WalkTo(exit, 0.5f));
            if (!Townspeople.IsInSight(customer.Node.WorldPosition))
                break;
        }
    }
}

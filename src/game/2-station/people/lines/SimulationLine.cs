using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A queue of customers. Its places are numbered from 1, the front.</summary>
/// <param name="lookPoint">What the first customer faces.</param>
public abstract class SimulationLine(Node lookPoint) : Component
{
    const double StepUpTime = 0.15; // seconds from one customer to the next

    public readonly List<CustomerAI> customers = [];
    Routine? steppingUp;

    public CustomerAI? FirstCustomer => customers.Count > 0 ? customers[0] : null;
    public int CustomerCount => customers.Count;
    public bool IsEmpty => customers.Count == 0;

    public abstract Vector3 GetLinePosition(int index);

    public void CustomerReachedTheLine(CustomerAI customer)
    {
        if (customers.Contains(customer))
            return;
        customers.Add(customer);
        Place(customers.Count - 1);
    }

    /// <summary>Removes a customer from any place in the queue. The others step up one after another.</summary>
    public void Leave(CustomerAI customer)
    {
        if (!customers.Remove(customer))
            return;
        steppingUp?.Stop();
        steppingUp = Run(ReArrangeLine());
    }

    IEnumerator<Wait> ReArrangeLine()
    {
        for (var i = 0; i < customers.Count; i++)
        {
            Place(i);
            yield return Wait.Seconds(StepUpTime);
        }
    }

    /// <summary>Sends a customer to their place and makes them face forwards.</summary>
    protected void Place(int at)
    {
        customers[at].targetPosition = GetLinePosition(at + 1);
        customers[at].lookPoint = at > 0 ? customers[at - 1].Node : lookPoint;
    }
}

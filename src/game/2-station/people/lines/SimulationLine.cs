using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>People who stand one behind the other. Places count from 1, the front.</summary>
/// <param name="lookPoint">What the first one faces.</param>
public abstract class SimulationLine(Node lookPoint) : Component
{
    const double StepUpTime = 0.15; // between one and the next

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

    /// <summary>Somebody leaves the line from wherever he stands in it. The others step up one after another.</summary>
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

    /// <summary>He goes to his place and looks ahead.</summary>
    protected void Place(int at)
    {
        customers[at].targetPosition = GetLinePosition(at + 1);
        customers[at].lookPoint = at > 0 ? customers[at - 1].Node : lookPoint;
    }
}

/*
 * Keeps customers in order, front first, and works out where each one stands and what he looks at.
 * Joining appends to the list, and Place then writes the target position and look point into the
 * customer. Positions come from GetLinePosition, either measured along a world axis from this node
 * or read from marked nodes. Places count from 1 while list indices count from 0. Changing the
 * public list moves nobody by itself, so ReArrangeLine has to run afterwards.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>People who stand one behind the other, along an axis or on marked places. Places count from 1, the front.</summary>
public class SimulationLine : Component
{
    public enum LineType { Straight, Node }
    public enum LineAxis { X, Y, Z }
    public enum LineDirection { Minus, Plus }

    public LineType lineType;
    public LineAxis lineAxis;
    public LineDirection lineDirection;
    /// <summary>Between two places of a straight line.</summary>
    public float lineDistance = 1;
    /// <summary>Its children are the places of the other kind.</summary>
    public Node? nodesParent;
    public readonly List<Node> nodes = [];
    /// <summary>What the first one faces.</summary>
    public Node? lookPoint;

    public readonly List<CustomerAI> customers = [];
    public CustomerAI? FirstCustomer => customers.Count > 0 ? customers[0] : null;
    public int CustomerCount => customers.Count;
    public bool IsEmpty => customers.Count == 0;

    protected override void Created()
    {
        // Zero would put everyone on one spot, and a negative distance would reverse
        // lineDirection.
        if (lineDistance <= 0)
        {
            App.Log.Warning("lineDistance must be greater than 0. Setting to default value of 1.");
            lineDistance = 1;
        }
        if (nodesParent != null)
            nodes.AddRange(nodesParent.Children);
    }

    public Vector3 AddCustomerToLineAndGetTargetPosition(CustomerAI customer)
    {
        customers.Add(customer);
        Place(customers.Count - 1);
        // After the append, Count is the newcomer's own place: the third to join gets place 3.
        return GetLinePosition(customers.Count);
    }

    public void CustomerReachedTheLine(CustomerAI customer)
    {
        // Someone already in line keeps his place, so reporting an arrival twice adds him once.
        if (!customers.Contains(customer))
            AddCustomerToLineAndGetTargetPosition(customer);
    }

    public virtual Vector3 GetLinePosition(int index)
    {
        if (lineType == LineType.Node)
        {
            if (index >= 1 && index <= nodes.Count)
                return nodes[index - 1].WorldPosition;
            App.Log.Warning(nodes.Count == 0
                ? "Nodes list is empty! Returning default position."
                : $"Invalid node index {index - 1}. Returning default position.");
            return Node.WorldPosition;
        }
        var axis = lineAxis switch { LineAxis.X => Vector3.UnitX, LineAxis.Y => Vector3.UnitY, _ => Vector3.UnitZ };
        // Place 1 is the node itself. With distance 1.5 and Minus, place 3 lies 1.5 * 2 = 3 back
        // along the axis.
        return Node.WorldPosition + axis * lineDistance * (index - 1) * (lineDirection == LineDirection.Plus ? 1 : -1);
    }

    /// <summary>
    /// Index 0 and -1, for someone not in line, both fall through to lookPoint.
    /// </summary>
    public Node? GetLookPoint(CustomerAI customer) => customers.IndexOf(customer) is > 0 and var at ? customers[at - 1].Node : lookPoint;

    /// <summary>Everyone goes to his place and looks ahead.</summary>
    public virtual void ReArrangeLine()
    {
        for (var i = 0; i < customers.Count; i++)
            Place(i);
    }

    protected void Place(int at)
    {
        customers[at].targetPosition = GetLinePosition(at + 1);
        customers[at].lookPoint = GetLookPoint(customers[at]);
    }
}

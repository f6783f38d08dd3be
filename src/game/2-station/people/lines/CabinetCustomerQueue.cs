using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The shoppers at a cabinet. They take their products in turn, and its doors stay open until the queue is empty.</summary>
public sealed class CabinetCustomerQueue : Component
{
    const float Spacing = 0.9f, RoomForFirst = 0.4f;
    const float DoorTime = 0.5f;

    readonly List<CustomerAI> customers = [];
    Cabinet cabinet = null!;

    public int Count => customers.Count;

    public static CabinetCustomerQueue Of(Cabinet cabinet) =>
        cabinet.Get<CabinetCustomerQueue>() ?? cabinet.Add(new CabinetCustomerQueue());

    protected override void Created() => cabinet = Get<Cabinet>()!;

    public void Join(CustomerAI customer)
    {
        if (customers.Contains(customer))
            return;
        customers.Add(customer);
        cabinet.cabinetDoorOpener?.AddCustomerInLine();
    }

    public void Leave(CustomerAI customer)
    {
        if (customers.Remove(customer))
            cabinet.cabinetDoorOpener?.RemoveCustomerInLine(DoorTime);
    }

    public bool IsFirst(CustomerAI customer) => customers.Count > 0 && customers[0] == customer;

    /// <summary>The first shopper stands in front of the product. The others wait further back, so that the first one can leave.</summary>
    public Vector3 PlaceOf(CustomerAI customer, DeliveryItemType product)
    {
        var shelf = product.currentShelf!;
        var at = customers.IndexOf(customer) is >= 0 and var index ? index : customers.Count;
        if (at == 0)
            return shelf.GetCustomerStandingPosition(product);
        var place = shelf.GetWorkerStandingPosition(0) + cabinet.Node.Forward * (RoomForFirst + Spacing * at);
        return Node.WalkMap.Nearest(place, StationGround.Customers, 2, out var free) ? free : place;
    }
}

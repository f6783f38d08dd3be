using static Tollaven.Furnitures;

namespace Tollaven;

/// <summary>
/// Limits the furniture that the shop sells to what the station has room for. Everything that is bought or in the cart counts.
/// </summary>
public static class StationCapacity
{
    const int Unlimited = int.MaxValue;

    static readonly FurnitureTypes[] StoreTypes = Array.FindAll(Enum.GetValues<FurnitureTypes>(), IsStoreType);
    static readonly List<FurnitureBox> boxes = [];
    static readonly List<PlacementArea> areas = [];
    static readonly Dictionary<FurnitureTypes, int> storeReserved = [];

    public static bool IsStoreType(FurnitureTypes type) => type.AreaType() == PlacementArea.AreaTypes.Market;
    public static bool IsFull(OrderItemData record) => Room(record) < 1;

    /// <summary>How many more of an item can be ordered.</summary>
    public static int Room(OrderItemData record)
    {
        if (record.furnitureType is not { } type)
            return Unlimited;
        var cart = The.Orders.orderCartManager;
        if (IsStoreType(type))
        {
            // Cabinets of all kinds share the same walls, so all of them count.
            foreach (var kind in StoreTypes)
                storeReserved[kind] = Reserved(kind, cart.harbour);
            return (cart.harbour ? HarbourMarket.Active!.slots : The.StoreSlots).Room(type, storeReserved);
        }
        var free = 0;
        foreach (var area in ActiveSet<PlacementArea>.Snapshot(areas))
            free += area.areaType == type.AreaType() ? area.FreeSlots : 0;
        return Math.Max(0, free - Reserved(type, harbour: false) - Reserved(type, harbour: true));
    }

    /// <summary>
    /// Counts the pieces that still need room in a shop: in its cart, on their way, and on its ground in a crate or in the player's hands.
    /// </summary>
    static int Reserved(FurnitureTypes type, bool harbour)
    {
        var orders = The.Orders;
        var queue = harbour ? HarbourMarket.Orders : orders.orderManager;
        var count = orders.orderCartManager.CountOf(type, harbour) + (queue?.PendingCount(type) ?? 0);
        foreach (var box in ActiveSet<FurnitureBox>.Snapshot(boxes))
            count += box.furnitureType == type && HarbourMarket.Serves(box.Node.WorldPosition) == harbour ? 1 : 0;
        var isLifted = The.Station.objectPlacer.Lifted is { } piece && piece.type == type
            && HarbourMarket.Serves(piece.Spot.Place) == harbour;
        return count + (isLifted ? 1 : 0);
    }

    /// <summary>The caption on the card of an item that there is no more room for.</summary>
    public static string MaxCaption(OrderItemData record)
    {
        if (record.furnitureType is not { } type || IsStoreType(type))
            return "MAX";
        var total = ActiveSet<PlacementArea>.Snapshot(areas).Where(area => area.areaType == type.AreaType()).Sum(area => area.Slots);
        return total > 0 ? $"MAX {total}/{total}" : "MAX";
    }
}

using static Tollaven.Furnitures;

namespace Tollaven;

/// <summary>The shop sells no more furniture than the station has room for, counting all that is bought or about to be.</summary>
public static class StationCapacity
{
    const int Unlimited = int.MaxValue;

    static readonly FurnitureTypes[] StoreTypes = Array.FindAll(Enum.GetValues<FurnitureTypes>(), IsStoreType);
    static readonly List<FurnitureBox> boxes = [];
    static readonly List<PlacementArea> areas = [];
    static readonly Dictionary<FurnitureTypes, int> storeReserved = [];

    public static bool IsStoreType(FurnitureTypes type) => type.AreaType() == PlacementArea.AreaTypes.Market;
    public static bool IsFull(OrderItemData record) => Room(record) < 1;

    /// <summary>How many more can be ordered.</summary>
    public static int Room(OrderItemData record)
    {
        if (record.furnitureType is not { } type)
            return Unlimited;
        var cart = The.Orders.orderCartManager;
        if (IsStoreType(type))
        {
            // Cabinets of all kinds share the same walls.
            foreach (var kind in StoreTypes)
                storeReserved[kind] = Reserved(kind, cart.harbour);
            return (cart.harbour ? HarbourMarket.Active!.slots : StoreSlots.Station!).Room(type, storeReserved);
        }
        var free = 0;
        foreach (var area in ActiveSet<PlacementArea>.Snapshot(areas))
            free += area.areaType == type.AreaType() ? area.FreeSlots : 0;
        return Math.Max(0, free - Reserved(type, harbour: false) - Reserved(type, harbour: true));
    }

    /// <summary>Pieces in a shop's cart or on their way there; in a box or in the player's hands, on that shop's ground.</summary>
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

    /// <summary>What the card of something says that there is no more room for.</summary>
    public static string MaxCaption(OrderItemData record)
    {
        if (record.furnitureType is not { } type || IsStoreType(type))
            return "MAX";
        var total = ActiveSet<PlacementArea>.Snapshot(areas).Where(area => area.areaType == type.AreaType()).Sum(area => area.Slots);
        return total > 0 ? $"MAX {total}/{total}" : "MAX";
    }
}

using System.Numerics;

namespace Tollaven;

/// <summary>What all workers share: the window that hires them, and an eye on boxes and shelves.</summary>
public sealed class WorkerHelperManager(BuyWorkerUI buyUI) : Singleton<WorkerHelperManager>
{
    readonly List<ProductBox> boxes = [];
    readonly List<Cabinet> cabinets = [];

    public readonly BuyWorkerUI buyUI = buyUI;

    /// <summary>The box lies somewhere, with something in it.</summary>
    public static bool IsBoxExist(ProductBox box) => box is { IsLive: true, IsBoxEmpty: false, IsCarried: false };

    /// <summary>The oldest box that passes the test.</summary>
    public ProductBox? GetShelfPlaceableBox(Predicate<ProductBox> test)
    {
        foreach (var box in ActiveSet<ProductBox>.Snapshot(boxes))
        {
            if (IsBoxExist(box) && test(box))
                return box;
        }
        return null;
    }

    /// <summary>The nearest board with room that holds this product already, or else the nearest empty one that takes it.</summary>
    public ShelfManager? ShelfFor(OrderItemData product, Vector3 from, Predicate<Cabinet> test)
    {
        (ShelfManager? Shelf, (bool IsEmpty, float Distance) Rank) best = default;
        foreach (var cabinet in ActiveSet<Cabinet>.Snapshot(cabinets))
        {
            foreach (var shelf in cabinet.shelves)
            {
                if (!shelf.CanTake(product))
                    continue;
                var rank = (shelf.data == null, shelf.DistanceToProductArea(from));
                if ((best.Shelf == null || rank.CompareTo(best.Rank) < 0) && test(cabinet))
                    best = (shelf, rank);
            }
        }
        return best.Shelf;
    }
}

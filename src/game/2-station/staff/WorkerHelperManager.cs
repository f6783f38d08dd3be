using System.Numerics;

namespace Tollaven;

/// <summary>What all workers share: the window that hires them, and the search for boxes and free shelves.</summary>
public sealed class WorkerHelperManager(BuyWorkerUI buyUI) : Singleton<WorkerHelperManager>
{
    readonly List<ProductBox> boxes = [];
    readonly List<Cabinet> cabinets = [];

    public readonly BuyWorkerUI buyUI = buyUI;

    /// <summary>True if the box isn't empty and nobody carries it.</summary>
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

    /// <summary>Finds the nearest board with this product and more room. If there is none, the nearest empty board that takes it.</summary>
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

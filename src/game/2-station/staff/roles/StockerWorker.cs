using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Connects the tanker if it is waiting. Otherwise fills shelves with products from boxes.</summary>
/// <param name="ground">The area where the stocker works. Boxes and cabinets outside are left to others.</param>
public sealed class StockerWorker(WorkerData data, Spot waitPoint, WorkerRoomRest roomRest, Box ground) : Worker(data, waitPoint, roomRest)
{
    public static readonly WorkerData Data = new("Worker_Stocker", "stocker_worker", "Stocker", 3, "worker_stocker",
        "Stocks your shelves", "BoxOpen")
    {
        Backdrop = "#F0DFFB",
        Joins = static station => new StockerWorker(Data!, station.Plan.Spot("stocker-wait"), WorkerRoomRest.Bed(station.Plan, "stocker"),
            ownGround),
    };

    /// <summary>The station's ground: everything south of the boat market.</summary>
    static readonly Box ownGround = new(new(-70, -1, -60), new(45, 3, HarbourMarket.Ground.Least.Z));

    const double ProductTime = 0.15;
    const int Gap = 4; // shelves that lack this many pieces come first
    const float FromBox = 0.95f, FromShelf = 0.5f, FromHose = 0.85f; // metres; the box in the worker's arms needs room, too
    const float MostSlide = 0.5f; // metres; if a box has moved further than this, the job is dropped

    readonly List<Cabinet> cabinets = [];
    readonly List<ProductBox> boxes = [];
    readonly HashSet<OrderItemData> products = [];
    Predicate<ProductBox> isFree = null!, isWorthFetching = null!, fillsAGap = null!;
    Predicate<Cabinet> isInUse = null!;

    protected override double LooksEvery => 0.5;

    protected override void Created()
    {
        base.Created();
        isInUse = cabinet => cabinet.IsStanding && ground.Contains(cabinet.Node.WorldPosition) && IsUnclaimed(cabinet);
        isFree = box => box.IsResting && ground.Contains(box.Node.WorldPosition) && IsUnclaimed(box);
        isWorthFetching = box => isFree(box) && ShelfFor(box) != null;
        fillsAGap = box => isFree(box) && ShelfFor(box)?.HasRoomFor(Math.Min(Gap, box.items.Count)) == true;
    }

    protected override Job? CheckTasks()
    {
        if (The.Fuel.truck is { IsWaitingForFuelService: true } truck && ground.Contains(truck.Body.WorldPosition)
            && IsUnclaimed(truck) && ActiveSet<FuelStorage>.First(static tank => tank.IsInUse) is { } tank)
            return new(truck, Connect(truck, tank));
        while ((The.Staff.GetShelfPlaceableBox(fillsAGap) ?? The.Staff.GetShelfPlaceableBox(isWorthFetching)) is { } box)
        {
            var cabinet = ShelfFor(box)!.cabinet;
            if (!CanReach(box.Node.WorldPosition))
                IgnoreForNow(box);
            else if (!CanReach(Before(cabinet.shelves[0])))
                IgnoreForNow(cabinet);
            else
                return new(box, Stock(box));
        }
        return null;
    }

    ShelfManager? ShelfFor(ProductBox box) =>
        The.Staff.ShelfFor(box.data, Node.WorldPosition + Vector3.UnitY, isInUse) is { } shelf
        && (shelf.data != null || MayHave(shelf, box.data)) ? shelf : null;

    /// <summary>
    /// True if the product may have this empty board. It only gets a second board if enough are left for the products that wait in boxes
    /// for their first one.
    /// </summary>
    bool MayHave(ShelfManager board, OrderItemData product)
    {
        var spare = 0;
        products.Clear();
        foreach (var cabinet in ActiveSet<Cabinet>.Snapshot(cabinets))
        {
            if (!ground.Contains(cabinet.Node.WorldPosition))
                continue;
            var isUsable = isInUse(cabinet);
            foreach (var shelf in cabinet.shelves)
            {
                if (shelf.data != null)
                    products.Add(shelf.data);
                else if (isUsable && shelf.CanTake(product))
                    spare++;
            }
        }
        if (!products.Contains(product))
            return true;
        foreach (var box in ActiveSet<ProductBox>.Snapshot(boxes))
        {
            if (WorkerHelperManager.IsBoxExist(box) && board.CanTake(box.data) && isFree(box) && products.Add(box.data))
                spare--;
        }
        return spare > 0;
    }

    static Vector3 Before(ShelfManager shelf) => shelf.GetWorkerStandingPosition(0) + shelf.cabinet.Node.Forward * FromShelf;

    IEnumerator<Wait> Connect(Truck truck, FuelStorage tank)
    {
        var hose = truck.hose;
        Needs(() => truck.IsWaitingForFuelService && tank.IsInUse);
        yield return MoveTo(hose.Node.WorldPosition + truck.Body.Right * FromHose, WorkerState.GoingToTruck);
        yield return LookAt(hose.Node.WorldPosition, WorkerState.OnTruck);
        yield return Hands.ReachFor(hose);

        Needs(() => tank.IsInUse);
        yield return Hands.Take(hose);
        yield return MoveTo(tank.inlet.workerPoint.WorldPosition, WorkerState.GoingToFuelStorage);
        yield return LookAt(tank.inlet.Node.WorldPosition, WorkerState.OnFuelStorage);
        tank.inlet.FillFromWorker(hose);
        CountJob();
        yield return Wait.For(Hands.Guide(hose));
    }

    IEnumerator<Wait> Stock(ProductBox box)
    {
        var (boxPlace, turn) = (box.Node.WorldPosition, box.Node.WorldRotation);
        Needs(() => WorkerHelperManager.IsBoxExist(box) && Geometry.FlatDistance(box.Node.WorldPosition, boxPlace) < MostSlide);
        yield return MoveTo(boxPlace, WorkerState.GoingToBoxPoint, near: FromBox);
        yield return LookAt(boxPlace, WorkerState.OnBoxPoint);
        yield return Hands.BendDown();

        Needs(null);
        yield return Hands.Lift(box);
        while (!box.IsBoxEmpty && ShelfFor(box) is { } shelf)
            yield return Wait.For(Fill(shelf, box));
        if (box.IsBoxEmpty)
        {
            CountJob();
            yield return Wait.Seconds(0.4); // the empty box tumbles away
            yield break;
        }
        // A box that isn't empty goes back to its exact place. Otherwise it would move a little each time and end up in the shop.
        yield return MoveTo(boxPlace, WorkerState.GoingToBoxPoint, near: FromBox);
        yield return LookAt(boxPlace, WorkerState.OnBoxPoint);
        yield return Wait.For(Hands.PutBack(boxPlace, turn));
    }

    /// <summary>Puts products from the box on a shelf. Ends early if the cabinet is moved or the shelf is full.</summary>
    IEnumerator<Wait> Fill(ShelfManager shelf, ProductBox box)
    {
        var place = Before(shelf);
        bool IsThere() => shelf.cabinet.IsStanding && Before(shelf) == place && shelf.CanTake(box.data);
        yield return MoveTo(place, WorkerState.GoingToShelf, worthIt: IsThere);
        if (!IsThere())
            yield break;
        yield return LookAt(shelf.Node.WorldPosition, WorkerState.OnShelf);
        Hands.Stocks = true;
        while (IsThere() && shelf.TryTakeItemFromWorker(box))
            yield return Wait.Seconds(ProductTime);
        Hands.Stocks = false;
    }
}

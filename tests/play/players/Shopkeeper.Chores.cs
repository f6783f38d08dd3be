using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

// Jobs that can wait: boxes, the tanker, dirt, rent and tips.
public sealed partial class Shopkeeper
{
    const float NearABox = 1.9f; // metres
    const int FullJar = 600; // cents
    const int FilledRentBox = 250; // dollars

    IEnumerable<Job> Chores()
    {
        foreach (var box in ActiveSet<ProductBox>.Snapshot([]).DistinctBy(box => (box.data, IsAtHarbour(box.Node))))
        {
            if (!box.IsCarried && !HasStocker(box.Node) && ShelfFor(box) is { } shelf && shelf.HasRoomFor(Math.Min(box.Count, FewPieces)))
                yield return new(PiecesForSale(IsAtHarbour(box.Node)) < 8 ? 30 : 9, box.Node.WorldPosition, 10, () => PickUp(box));
        }
        if (ActiveSet<FurnitureBox>.First(crate => !crate.IsCarried) is { } found)
            yield return new(60, found.Node.WorldPosition, 15, () => PickUp(found));
        if (Fuel.truck is { IsWaitingForFuelService: true } truck && !HasStocker(truck.Body))
            yield return new(Fuel.currentFuel < 15 ? 25 : 10, truck.Body.WorldPosition, 5, () => UnloadTanker(truck));
        foreach (var shop in ShopRenovation.All.Where(shop => shop.Rent >= FilledRentBox))
            yield return new(60, shop.Node.WorldPosition, 3, () => CollectRent(shop));
        if (The.Station.servicePoint.TipJar is { Cents: >= FullJar } jar)
            yield return new(3, jar.Node.WorldPosition, 2, () => EmptyJar(jar));
        if (The.Day.IsRunning && ActiveSet<Dirt>.First(dirt => dirt.ConditionForFrame) is { } stain)
            yield return new(1, stain.Node.WorldPosition, 3, () => Scrub(stain));
    }

    static bool IsAtHarbour(Node thing) => HarbourMarket.Serves(thing.WorldPosition);

    static bool HasStocker(Node thing) =>
        Worker.Named((IsAtHarbour(thing) ? HarbourArea.Stocker : StockerWorker.Data).name) is { IsOnDuty: true };

    static IEnumerable<ShelfManager> Boards(bool atHarbour) =>
        ActiveSet<Cabinet>.Snapshot([]).Where(cabinet => cabinet.IsAtHarbour == atHarbour).SelectMany(cabinet => cabinet.shelves);

    static int PiecesForSale(bool atHarbour) => Boards(atHarbour).Sum(board => board.Count);

    /// <summary>Finds a board with room for the product. Prefers the one that already has the most of it.</summary>
    static ShelfManager? ShelfFor(ProductBox box) =>
        Boards(IsAtHarbour(box.Node)).Where(board => board.CanTake(box.data)).MaxBy(board => board.Count);

    void PickUp(DeliveredBox box)
    {
        WalkTo(box.Node.WorldPosition, box is FurnitureBox ? NearABox + 0.4f : NearABox);
        if (box is { IsLive: true, IsCarried: false })
            Use(box.Node);
    }

    bool StockCarriedBox()
    {
        if (The.Player.playersCurrentProductBoxInHand is not { } box)
            return false;
        if (ShelfFor(box) is not { } shelf)
        {
            PutDown();
            return true;
        }
        if (!box.coverIsOpen)
            visitor.Tap("F");
        WalkTo(shelf.GetWorkerStandingPosition(0));
        visitor.Aim(shelf.Node.WorldPosition + new Vector3(0, 0.15f, 0));
        visitor.Press("E");
        visitor.Until(() => box.IsDestroyed || ShelfFor(box) != shelf, 8);
        visitor.Release("E");
        return true;
    }

    void UnloadTanker(Truck truck)
    {
        WalkTo(visitor.PlaceOf("truck-nozzle-stand"));
        Use(truck.hose.Node);
        var inlet = ActiveSet<FuelStorage>.Snapshot([])[0].inlet;
        WalkTo(inlet.workerPoint.WorldPosition);
        Use(inlet.Node);
    }

    void CollectRent(ShopRenovation shop)
    {
        WalkTo(shop.Gate);
        Use(shop.Node.Part("Rent sign"));
    }

    void EmptyJar(CheckoutTipJar jar)
    {
        WalkTo(The.Station.servicePoint.StaffPoint.Place, 0.6f);
        Use(jar.Node);
    }

    void Scrub(Dirt stain)
    {
        WalkTo(stain.Node.WorldPosition, 2);
        Use(stain.Node.WorldPosition, hold: 2.1);
    }
}

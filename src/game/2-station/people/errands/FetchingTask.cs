using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shopper fetches the products that were chosen for them, cabinet by cabinet. Both shops use this.</summary>
public abstract class FetchingTask(CustomerAI customer, List<DeliveryItemType> wanted) : CustomerTask(customer)
{
    const float CloseEnough = 0.9f; // metres; near enough for somebody who can't get closer
    const float InReach = 0.35f; // metres; a place this near isn't worth a step
    const float JoinDistance = 2.5f;
    const float DetourPerShopper = 4; // metres that a shopper walks further for each person fewer at a cabinet
    const float ReachUpHeight = 0.65f;
    const float TurnTime = 0.4f, DoorTime = 0.5f, RestTime = 0.4f;

    CabinetCustomerQueue? queue;

    /// <summary>Saves which shopper holds which goods. Called in the batch that takes a product off its shelf.</summary>
    protected abstract void SaveBaskets();

    protected IEnumerator<Wait> Fetch()
    {
        customer.TakeBasket();

        while (NextCabinet() is { } cabinet)
        {
            queue = CabinetCustomerQueue.Of(cabinet);
            yield return Wait.For(WaitForTurn(cabinet));
            while (NextIn(cabinet) is { } product)
            {
                yield return Wait.For(Take(product));
                Forget(product);
            }
            queue.Leave(customer);
        }
    }

    /// <summary>Picks the next cabinet. Near ones with few people come first.</summary>
    Cabinet? NextCabinet()
    {
        DropGone();
        return wanted.Select(product => product.currentShelf!.cabinet).Distinct()
            .MinBy(cabinet => Geometry.FlatDistance(customer.Node.WorldPosition, cabinet.Node.WorldPosition)
                + DetourPerShopper * CabinetCustomerQueue.Of(cabinet).Count);
    }

    DeliveryItemType? NextIn(Cabinet cabinet)
    {
        DropGone();
        foreach (var product in wanted)
        {
            if (product.currentShelf!.cabinet == cabinet)
                return product;
        }
        return null;
    }

    static bool IsThere(DeliveryItemType product) => product is { IsDestroyed: false, currentShelf.IsLive: true };

    void DropGone()
    {
        for (var i = wanted.Count - 1; i >= 0; i--)
        {
            if (!IsThere(wanted[i]))
                Forget(wanted[i]);
        }
    }

    void Forget(DeliveryItemType product)
    {
        product.isHaveCustomer = false;
        wanted.Remove(product);
    }

    IEnumerator<Wait> WaitForTurn(Cabinet cabinet)
    {
        customer.lookPoint = cabinet.Node;
        while (NextIn(cabinet) is { } product)
        {
            var place = queue!.PlaceOf(customer, product);
            customer.targetPosition = place;
            customer.movement.GoToPosition(place);
            if (customer.movement.HasReachedPosition(place, JoinDistance))
                queue.Join(customer);
            if (queue.IsFirst(customer) && HasReached(place))
                break;
            if (customer.movement.IsLost)
                GiveUp(cabinet);
            yield return Wait.Frame;
        }
    }

    // A shopper who has arrived stays there even if others push them a little aside, so the exact place isn't needed.
    bool HasReached(Vector3 place) => customer.movement.HasReachedPosition(place, 0.2f)
        || customer.movement.HasReachedPosition(place, CloseEnough)
            && (customer.movement.Walker is { HasArrived: true } or { Stuck: > 1 } || customer.movement.IsLost);

    void GiveUp(Cabinet cabinet)
    {
        foreach (var product in wanted.FindAll(product => product.currentShelf?.cabinet == cabinet))
            Forget(product);
    }

    IEnumerator<Wait> Take(DeliveryItemType product)
    {
        var shelf = product.currentShelf!;
        var (walker, place) = (customer.movement.Walker, shelf.GetCustomerStandingPosition(product));
        if (customer.movement.HasReachedPosition(place, InReach))
            place = customer.Node.WorldPosition;
        (customer.targetPosition, customer.lookPoint) = (place, null);
        customer.movement.GoToPosition(place);
        yield return Wait.Until(() => HasReached(place) || customer.movement.IsLost || !IsThere(product));
        if (!IsThere(product) || !HasReached(place))
            yield break;

        // The shopper stays here while reaching, and others walk around them.
        customer.movement.StopMovement();
        walker.Priority = 1;
        yield return Wait.For(Reach(shelf, product));
        walker.Priority = 0;
        customer.movement.StartMovement();
    }

    IEnumerator<Wait> Reach(ShelfManager shelf, DeliveryItemType product)
    {
        var thing = product.Node.WorldPosition;
        yield return Wait.For(customer.movement.RotateToPositionInOneFrame(thing, TurnTime));
        if (IsThere(product) && shelf.cabinet.cabinetDoorOpener?.OpenFor(DoorTime, thing) == true)
            yield return StationSimulationTime.Wait(DoorTime);
        if (!IsThere(product))
            yield break;

        var middle = thing + new Vector3(0, DeliveryItemType.SizeOf(product.itemType).Y / 2, 0);
        customer.animation.Reach(thing.Y - customer.Node.WorldPosition.Y > ReachUpHeight, middle);
        yield return StationSimulationTime.Wait(CustomerAnimation.GraspsAt);
        if (IsThere(product))
        {
            MoveProductToBasket(shelf, product);
            customer.animation.Take(product.Node, middle - thing);
            yield return StationSimulationTime.Wait(CustomerAnimation.DropsAt - CustomerAnimation.GraspsAt);
            customer.basket!.Lay(product);
        }
        if (!CustomerSpawner.LessonRuns.Any)
            yield return StationSimulationTime.Wait(CustomerAnimation.ReachTime - CustomerAnimation.DropsAt + RestTime);
    }

    /// <summary>Takes the product off the shelf and adds it to the shopper's goods, at its current price.</summary>
    void MoveProductToBasket(ShelfManager shelf, DeliveryItemType product)
    {
        using var _ = StationPreferenceBatch.BeginDeferred();
        shelf.GetItem(product);
        customer.goods.Add(new(product, Money.Cents(product.data.unitSalePrice)));
        SaveBaskets();
    }

    public override void Stopped()
    {
        while (wanted.Count > 0)
            Forget(wanted[^1]);
        queue?.Leave(customer);
    }
}

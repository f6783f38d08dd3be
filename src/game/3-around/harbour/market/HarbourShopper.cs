using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a crew member does ashore: fetch goods, pay at a self-checkout, and walk around the store back to the boat.</summary>
public sealed class HarbourShopper : FetchingTask
{
    /// <summary>The points that all crews use.</summary>
    /// <param name="Entrance">Where they go first, before the shelves.</param>
    /// <param name="BrowseSpot">Where they look around if they found nothing to buy.</param>
    /// <param name="WayOut">Points on the way back to the pier.</param>
    public sealed record Ways(Vector3 Entrance, Vector3 BrowseSpot, Vector3[] WayOut);

    const float WalkSpeed = 2.3f;
    const double WalkPatience = 25;
    const float LeapHeight = 0.55f, LeapSeconds = 0.6f;

    readonly Ways ways;
    readonly Vector3 boarding;
    readonly Func<Vector3> seat;
    HarbourCheckout? checkout;

    HarbourShopper(CustomerAI body, List<DeliveryItemType> wanted, Ways ways, Vector3 boarding, Func<Vector3> seat) : base(body, wanted)
    {
        this.ways = ways;
        this.boarding = boarding;
        this.seat = seat;
    }

    static HarbourCrews Crews => HarbourCrews.Active!;

    /// <summary>Makes a crew member who jumps from their seat onto the pier. The node is destroyed when they are back aboard.</summary>
    public static Node Land(int look, Ways ways, Vector3 boarding, Func<Vector3> seat)
    {
        var chance = Game.App.Random("harbour");
        var body = CustomerAI.Make(look, WalkSpeed * chance.Between(0.9f, 1.1f));
        body.movement.On = body.movement.Walker.On = false;
        Crews.Scene.Add(body.Node.At(seat(), (boarding - seat()).Yaw())).Name = "Harbour shopper";
        Crews.shoppers.Add(body);
        body.Begin(new HarbourShopper(body, HarbourMarket.Stock.GetProducts(chance.Whole(1, 4)), ways, boarding, seat));
        return body.Node;
    }

    protected override void SaveBaskets() => HarbourBaskets.Save(Crews.shoppers);

    public override IEnumerator<Wait> Run()
    {
        customer.targetPosition = boarding;
        yield return Leap(boarding);
        customer.movement.On = customer.movement.Walker.On = true;
        customer.movement.Walker.PlaceAt(boarding);

        yield return Wait.For(customer.WalkTo(ways.Entrance, 1.5f));
        yield return Wait.For(Fetch());
        if (customer.goods.Count > 0)
            yield return Wait.For(Pay());
        else
        {
            yield return Wait.For(customer.WalkTo(ways.BrowseSpot, 0.6f));
            customer.PutBasketAway();
        }

        foreach (var point in ways.WayOut)
            yield return Wait.For(customer.WalkTo(point, 1));
        yield return Wait.For(customer.WalkTo(boarding, 0.5f));
        yield return Wait.For(customer.movement.RotateToPositionInOneFrame(seat(), 0.3f));
        customer.movement.On = customer.movement.Walker.On = false;
        yield return Leap(seat());
        Crews.shoppers.Remove(customer);
    }

    Wait Leap(Vector3 to)
    {
        customer.animation.Hop();
        return Wait.For(customer.Node.HopTo(to, customer.Node.Rotation, customer.Node.Scale.X, LeapHeight, LeapSeconds));
    }

    IEnumerator<Wait> Pay()
    {
        checkout = Crews.FreeCheckout();
        checkout.Join(customer);
        customer.lookPoint = checkout.Node;
        // A shopper who can't get to the checkout pays from where they stand. Otherwise everybody behind them would wait for ever.
        for (var latest = double.MaxValue; customer.Clock.Now < latest;)
        {
            customer.targetPosition = checkout.Spot(customer);
            if (checkout.IsServing(customer) && customer.IsSettled)
                break;
            if (checkout.IsServing(customer))
                latest = Math.Min(latest, customer.Clock.Now + WalkPatience);
            yield return Wait.Frame;
        }
        customer.lookPoint = null;
        customer.movement.StopMovement();
        customer.movement.Walker.Priority = 1;
        yield return Wait.For(checkout.Serve(customer));
        customer.movement.Walker.Priority = 0;
        customer.movement.StartMovement();
        checkout.Leave(customer);
    }

    public override void Stopped()
    {
        base.Stopped();
        checkout?.Leave(customer);
        using var _ = StationPreferenceBatch.Begin();
        Crews.shoppers.Remove(customer);
        SaveBaskets();
        foreach (var (product, cents) in customer.hasPaid ? [] : customer.goods)
        {
            HarbourBaskets.Return(product.data, cents);
            product.Alive()?.Node.Destroy();
        }
    }
}

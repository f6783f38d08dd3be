using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A self-checkout with its queue. The first shopper in the queue scans, packs and pays without help.</summary>
public sealed class HarbourCheckout(Node scanner, Node bagPoint, Node basketRest) : Component
{
    const float StandZ = 0.9f, LineStep = 0.72f;
    const float TurnSeconds = 0.4f, SetDownAt = 0.6f, ParkSeconds = 0.3f, HopSeconds = 0.32f, PackSeconds = 0.256f;
    const float CardReachLimit = 1.6f, CardBackSeconds = 0.5f;
    static readonly Vector3 StandAt = new(-0.63f, 0, 0.72f);

    readonly List<CustomerAI> line = [];

    public int LineLength => line.Count;

    /// <summary>Makes a self-checkout with a stand for the basket next to it.</summary>
    public static HarbourCheckout Make()
    {
        var kiosk = Props.Make("self_checkout");
        var stand = kiosk.Add(Props.Make("basket_stand").At(StandAt));
        return kiosk.Add(new HarbourCheckout(kiosk.Part("Scan point"), kiosk.Part("Bag point"), stand.Part("Basket point")));
    }

    public void Join(CustomerAI shopper) => line.Add(shopper);
    public void Leave(CustomerAI shopper) => line.Remove(shopper);
    public bool IsServing(CustomerAI shopper) => line[0] == shopper;
    public Vector3 Spot(CustomerAI shopper) => Node.ToWorld(new(0, 0, StandZ + LineStep * line.IndexOf(shopper)));

    public IEnumerator<Wait> Serve(CustomerAI shopper)
    {
        yield return Wait.For(SetDownBasket(shopper));

        shopper.bag = ShoppingBag.Take(bagPoint, default);
        foreach (var (product, _) in shopper.goods)
        {
            product.Node.PickUpTo(scanner);
            shopper.animation.Reach(up: true, scanner.WorldPosition);
            yield return Wait.For(product.Node.HopTo(default, Quaternion.Identity, 1, 0.22f, HopSeconds));
            Sounds.selfCheckoutBeep.Play(scanner.WorldPosition);
            shopper.bag.Pack(product, PackSeconds);
            yield return Wait.Seconds(PackSeconds + 0.15);
        }
        yield return Wait.Seconds(0.25);

        var card = CustomerComponents.MakeCard();
        shopper.animation.Payment(card);
        var latest = Clock.Now + CardReachLimit;
        yield return Wait.Until(() => shopper.animation.IsPaymentOfferReady || Clock.Now > latest);
        Sounds.selfCheckoutBeep.Play(scanner.WorldPosition);
        HarbourCrews.Active!.Book(shopper, Node.WorldPosition + Vector3.UnitY * 1.6f);
        Sounds.selfCheckoutPaid.Play(scanner.WorldPosition);
        yield return Wait.Seconds(CardBackSeconds);
        shopper.animation.LowerArm();
        yield return Wait.For(card.ScaleTo(new(0.01f), CardBackSeconds).Then(card.Destroy));

        yield return Wait.For(shopper.animation.TakeBag(shopper.bag.Node));
        shopper.PutBasketAway();
    }

    IEnumerator<Wait> SetDownBasket(CustomerAI shopper)
    {
        yield return Wait.For(shopper.movement.RotateToPositionInOneFrame(basketRest.WorldPosition, TurnSeconds));
        shopper.animation.Reach(up: false, basketRest.WorldPosition);
        yield return Wait.Seconds(SetDownAt);
        shopper.animation.NoCarrying();
        shopper.basket!.Node.PickUpTo(basketRest);
        shopper.basket.Node.HopTo(default, Geometry.Turn(90), 1, 0.15f, ParkSeconds);
        yield return Wait.Seconds(CustomerAnimation.ReachTime - SetDownAt);
        yield return Wait.For(shopper.movement.RotateToPositionInOneFrame(Node.WorldPosition, TurnSeconds));
    }
}

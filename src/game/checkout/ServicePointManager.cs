using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public enum PaymentType { Cash, Card }

/// <summary>The market's register: whose turn it is, what lies on the counter, and how it is paid.</summary>
public sealed class ServicePointManager(PaymentLine line) : Component
{
    const double LandsApart = 0.1;
    const float HopHeight = 0.35f;

    public readonly PaymentLine line = line;
    public Node tray { get; private set; } = null!;
    Node belt = null!, bag = null!;
    Node? held;
    double landed;

    /// <summary>Who is being served.</summary>
    public CustomerAI? currentAI { get; private set; }
    /// <summary>What still has to be scanned.</summary>
    public List<DeliveryItemType> paymentList { get; } = [];
    public PaymentType paymentType { get; private set; }

    public bool AllScanned => paymentList.Count == 0;
    public bool PaymentAccepted { get; private set; }

    protected override void Created()
    {
        belt = Node.Find("Belt")!;
        bag = Node.Find("Bag")!;
        tray = Node.Find("Tray")!;
    }

    /// <summary>The customer's goods hop from his basket onto the counter.</summary>
    public IEnumerator<Wait> LayOut(CustomerAI customer)
    {
        (currentAI, PaymentAccepted) = (customer, false);
        var hop = SimulationGameComponents.Instance!.passingProductInPaymentTimeInSeconds;
        for (var i = 0; i < customer.goods.Count; i++)
        {
            var product = customer.goods[i].product;
            paymentList.Add(product);
            product.Node.PickUpTo(Node);
            // Two rows, the labels towards whoever serves.
            var place = belt.Position + new Vector3((i % 3 - 1) * 0.32f + i / 3 * 0.16f, 0, i / 3 * -0.2f + 0.1f);
            product.Node.HopTo(place, Geometry.Turn(180), 1, HopHeight, hop).Wait(i * LandsApart);
        }
        landed = Clock.Now + hop + customer.goods.Count * LandsApart;
        yield return Wait.Until(() => Clock.Now >= landed);
    }

    /// <summary>What the customer is about to hold out. Only now it is decided how he pays.</summary>
    public Node Offer()
    {
        paymentType = (PaymentType)App.Random("register").Whole(0, 2);
        held = paymentType == PaymentType.Cash ? CustomerComponents.Instance!.cash : CustomerComponents.Instance!.card;
        held.Active = true;
        return held;
    }

    void HideOffer()
    {
        held?.PutInto(CustomerComponents.Instance!.Node);
        if (held != null)
            held.Active = false;
        held = null;
    }

    /// <summary>For staff: scans the next thing or takes the payment. False when there is nothing to do.</summary>
    public bool ServeNext()
    {
        if (currentAI is not { } customer || Clock.Now < landed)
            return false;
        if (paymentList.Count > 0)
        {
            var product = paymentList[0];
            paymentList.RemoveAt(0);
            App.Sounds.Play("scanBeep", 0.6f, at: Node.WorldPosition);
            product.Node.HopTo(bag.Position, product.Node.Rotation, 0.6f, HopHeight, 0.35).Then(() => product.Node.Active = false);
            return true;
        }
        if (held == null ||  !customer.animation.IsPaymentOfferReady)
            return false;
        Book(customer);
        SoundManager.PlayPaymentChime(Node.WorldPosition);
        return true;
    }

    /// <summary>One write puts the money into the till and takes his goods out of the saved line: he pays once, whenever the game ends.</summary>
    void Book(CustomerAI customer)
    {
        using (StationPreferenceBatch.Begin())
        {
            customer.hasPaid = true;
            ServicePointSaveLoad.Save();
            SimulationGameComponents.Instance!.moneyManager.IncreaseMoneyAndWrite(customer.bill / 100f, Node.WorldPosition, showUI: false, showInDayStatistics: true, "customer_payment");
            StationPreferenceBatch.Save();
        }
        PaymentAccepted = true;
        HideOffer();
    }

    /// <summary>All that was bought, in a bag that stands on the counter.</summary>
    public Node PackBag()
    {
        foreach (var (product, _) in currentAI!.goods)
            product.Node.Destroy();
        var packed = App.Assets.Model("shopping_bag").Make();
        packed.Position = bag.Position;
        return Node.Add(packed);
    }

    /// <summary>Done with him, or he is gone: the counter is free.</summary>
    public void Dismiss(CustomerAI customer)
    {
        if (currentAI != customer)
            return;
        foreach (var (product, _) in customer.goods)
            product.Node.Destroy();
        paymentList.Clear();
        HideOffer();
        currentAI = null;
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What passes over the counter for one customer.</summary>
public sealed class PassingProducts
{
    /// <summary>Still to be scanned.</summary>
    public readonly List<DeliveryItemType> paymentList = [];
    /// <summary>Everything he brought, until he leaves.</summary>
    public readonly List<DeliveryItemType> orderedList = [];
}

/// <summary>The market's register: goods are scanned and packed, then paid.</summary>
public sealed class ServicePointManager(PaymentLine line, Spot stand) : CheckoutCounter(line, stand)
{
    const double LandsApart = 0.1;
    const double ScanTime = 0.35;
    const float HopHeight = 0.35f;

    Node counter = null!, belt = null!, bag = null!, packed = null!;
    PaymentEntryInAcception? held;
    RegisterPanel panel = null!;
    DeliveryItemType? lastScanned;
    double scanned;
    int received;

    public Node tray { get; private set; } = null!;
    public PassingProducts passingProductInPayment { get; } = new();
    /// <summary>He has paid and is on his way to go.</summary>
    public bool acceptingCustomer => PaymentAccepted && currentAI != null;

    List<DeliveryItemType> Left => passingProductInPayment.paymentList;

    public bool AllScanned => Left.Count == 0 && Clock.Now >= scanned + SimulationGameComponents.Instance!.passingProductInPaymentIntervalTimeInSeconds;
    /// <summary>Held out, and nobody has taken it yet.</summary>
    public bool IsPaymentOffered => held != null && currentAI is { } customer && customer.animation.IsPaymentOfferReady && !PaymentAccepted && !CheckoutPaymentScreens.AnyOpen;

    protected override (Vector3, float, float) Eye => (new(0, 2.25f, -1.35f), 18, 20);

    protected override void Created()
    {
        base.Created();
        (belt, bag, tray) = (Node.Find("Belt")!, Node.Find("Bag")!, Node.Find("Tray")!);
        // Beside the register, so that whoever aims at it does not light up the goods.
        counter = Node.Parent!.Add(new Node("On the counter") { Position = Node.Position, Rotation = Node.Rotation });
        panel = Hud.Add(new RegisterPanel());
        Node.Add(new ServicePointEntry(this));
    }

    protected override void Update()
    {
        base.Update();
        var shows = IsPlayerUsing && currentAI != null && !PaymentAccepted && !CheckoutPaymentScreens.AnyOpen;
        if (shows && !panel.Active)
            panel.Open(currentAI!.goods);
        else if (!shows && panel.Active)
            panel.Close();
        if (shows)
            panel.Show(currentAI!.goods, Left, lastScanned);
    }

    /// <summary>The customer's goods hop from his basket onto the counter.</summary>
    public IEnumerator<Wait> LayOut(CustomerAI customer)
    {
        (currentAI, PaymentAccepted) = (customer, false);
        packed = CustomerComponents.Instance!.shoppingBagPool.SpawnAndGetObject(counter);
        packed.Position = bag.Position;
        foreach (var (product, _) in customer.goods)
        {
            passingProductInPayment.orderedList.Add(product);
            Left.Add(product);
        }
        var hop = SimulationGameComponents.Instance!.passingProductInPaymentTimeInSeconds;
        for (var i = 0; i < customer.goods.Count; i++)
        {
            var product = customer.goods[i].product;
            product.Node.PickUpTo(counter);
            // Two rows, the labels towards whoever serves.
            var place = belt.Position + new Vector3((i % 3 - 1) * 0.32f + i / 3 * 0.16f, 0, i / 3 * -0.2f + 0.1f);
            product.Node.HopTo(place, Geometry.Turn(180), 1, HopHeight, hop).Wait(i * LandsApart)
                .Then(() => Offer(product.Node.Add(new DeliveryItemOnPayment(this, product))));
        }
        yield return Wait.Seconds(hop + customer.goods.Count * LandsApart);
    }

    public void Scan(DeliveryItemOnPayment item)
    {
        Withdraw(item);
        Left.Remove(item.Product);
        (lastScanned, scanned) = (item.Product, Clock.Now);
        App.Sounds.Play("scanBeep", 0.6f, at: Node.WorldPosition);
        var product = item.Product.Node;
        product.HopTo(bag.Position, product.Rotation, 0.6f, HopHeight, ScanTime).Then(() => product.Active = false);
    }

    /// <summary>What the customer is about to hold out. Only now it is decided how he pays.</summary>
    public Node Offer()
    {
        var (chance, things) = (App.Random("register"), CustomerComponents.Instance!);
        paymentType = (PaymentType)chance.Whole(0, 2);
        received = Money.Tender(currentAI!.bill, chance);
        var thing = paymentType == PaymentType.Cash ? things.cash : things.card;
        held = thing.Get<PaymentEntryInAcception>() ?? thing.Add(new PaymentEntryInAcception(this));
        Offer(held);
        thing.Active = true;
        return thing;
    }

    public void TakePayment()
    {
        held!.Node.Active = false;
        OpenPayment(currentAI!.bill, received, () => Accept(byPlayer: true));
    }

    void PutPaymentAway()
    {
        if (held == null)
            return;
        Withdraw(held);
        held.Node.PutInto(CustomerComponents.Instance!.Node);
        held.Node.Active = false;
        held = null;
    }

    public override bool ServeNext()
    {
        if (currentAI == null)
            return false;
        if (Left.Count > 0)
        {
            if (Left[0].Node.Get<DeliveryItemOnPayment>() is not { } item)
                return false;
            Scan(item);
            return true;
        }
        if (!IsPaymentOffered)
            return false;
        Accept(byPlayer: false);
        return true;
    }

    /// <summary>One write puts the money into the till and takes his goods out of the saved line: he pays once, whenever the game ends.</summary>
    void Accept(bool byPlayer)
    {
        using (StationPreferenceBatch.Begin())
        {
            currentAI!.hasPaid = true;
            ServicePointSaveLoad.Save();
            Book(currentAI.bill, Node.WorldPosition, showUI: byPlayer, flight: byPlayer);
            StationPreferenceBatch.Save();
        }
        if (byPlayer)
            SoundManager.PlayEffect(Sounds.moneyCollectFromCustomer);
        else
            SoundManager.PlayPaymentChime(Node.WorldPosition);
        PaymentAccepted = true;
        PutPaymentAway();
    }

    /// <summary>All that was bought, in a bag that stands on the counter.</summary>
    public Node PackBag() => packed;

    /// <summary>Done with him, or he is gone: the counter is free.</summary>
    public void Dismiss(CustomerAI customer)
    {
        if (currentAI != customer)
            return;
        foreach (var product in passingProductInPayment.orderedList)
        {
            if (product.Node.Get<DeliveryItemOnPayment>() is { } item)
                Withdraw(item);
            product.Node.Destroy();
        }
        passingProductInPayment.orderedList.Clear();
        Left.Clear();
        PutPaymentAway();
        if (IsPlayerUsing)
            CheckoutPaymentScreens.Instance!.Close();
        if (packed.Parent == counter)
            CustomerComponents.Instance!.shoppingBagPool.CloseObjectAndAddList(packed);
        currentAI = null;
    }
}

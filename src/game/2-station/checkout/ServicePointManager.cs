using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The market's register, where goods are scanned, packed and paid for.</summary>
public sealed class ServicePointManager(PaymentLine line, Spot stand, CheckoutTipJar jar) : CheckoutCounter(line, stand, places)
{
    const double HopInterval = 0.1;
    const double ToScannerTime = 0.13, IntoBagTime = 0.22;

    // The view is straight across the counter, and so far to the right that the panel covers nothing important.
    static readonly CounterPlaces places = new(Eye: new(0.68f, 2.2f, -1.55f), Yaw: 0, Pitch: 15,
        Tray: new(-0.3f, 1.27f, -0.26f), Till: new(1, 1.33f, -0.42f), Reader: new(0.24f, 1.36f, -0.16f));
    /// <summary>Where the customer can reach a paid bag.</summary>
    static readonly Vector3 handedOver = new(-0.08f, 1.28f, 0.28f);

    Node counter = null!, belt = null!, scanner = null!, bagPlace = null!;
    ShoppingBag? bag;
    RegisterPanel panel = null!;
    DeliveryItemType? lastScanned;
    double scannedAt;

    /// <summary>While held, the player may wait here for customers.</summary>
    public static readonly Holds OpensEarly = Game.Holds();
    /// <summary>While held, the player can't leave the register.</summary>
    public static readonly Holds PlayerHeld = Game.Holds();

    public CheckoutTipJar TipJar => jar;
    /// <summary>Products that still have to be scanned.</summary>
    public List<DeliveryItemType> paymentList { get; } = [];

    public bool AllScanned => paymentList.Count == 0 && Clock.Now >= scannedAt + The.Game.passingProductInPaymentIntervalTimeInSeconds;

    public override Node TutorialPoint => scanner;
    protected override bool AllowsEmpty => OpensEarly.Any;
    protected override bool HoldsPlayer => PlayerHeld.Any;
    protected override int Bill => currentAI!.bill;
    int ScannedSum => currentAI!.goods.Where(each => !paymentList.Contains(each.product)).Sum(each => each.cents);

    protected override void Created()
    {
        base.Created();
        belt = Node.Part("Belt");
        scanner = Node.Part("Scan");
        bagPlace = Node.Part("Bag");
        // The goods' node is next to the register's instead of below it, so that aiming at the register doesn't highlight the goods.
        counter = Node.Parent!.Add(new Node("On the counter") { Position = Node.Position, Rotation = Node.Rotation });
        panel = Hud.Add(new RegisterPanel());
        // Looking across the counter also selects the register.
        scanner.Add(new AimHelp(Node.Add(new ServicePointEntry(this)), radius: 0.7f, TargetLookControl.RayDistance));
    }

    protected override void Update()
    {
        base.Update();
        if (ShowsBill && !panel.Active)
        {
            panel.Open(currentAI!.goods);
            ShowScanned();
        }
        else if (!ShowsBill && panel.Active)
            panel.Close();
    }

    void ShowScanned()
    {
        panel.Show(currentAI!.goods, paymentList, lastScanned, ScannedSum);
        Till.Show(ScannedSum);
    }

    /// <summary>Moves the customer's goods from their basket onto the counter.</summary>
    public IEnumerator<Wait> LayOut(CustomerAI customer)
    {
        Welcome(customer);
        bag = ShoppingBag.Take(counter, bagPlace.Position);
        var hop = The.Game.passingProductInPaymentTimeInSeconds;
        var count = customer.goods.Count;
        for (var i = 0; i < count; i++)
        {
            var product = customer.goods[i].product;
            paymentList.Add(product);
            product.Node.PickUpTo(counter);
            // The goods start at the scanner and continue along the belt. Their labels face the person who serves. More than three stand in
            // two rows.
            var place = count <= 3 ? new Vector3(0.32f - i * 0.33f, 0, 0) : new Vector3(0.38f - i * 0.19f, 0, i % 2 == 0 ? -0.11f : 0.12f);
            product.Node.HopTo(belt.Position + place, Geometry.Turn(180), 1, 0.35f, hop).Wait(i * HopInterval).Then(() =>
            {
                Pointer.Offer(product.Node.Add(new DeliveryItemOnPayment(this, product)));
                Sounds.productOnCounter.Play(Node.WorldPosition);
            });
        }
        yield return Wait.Seconds(hop + count * HopInterval);
    }

    /// <summary>Moves a product over the scanner and into the bag.</summary>
    public void Scan(DeliveryItemOnPayment item)
    {
        Pointer.Withdraw(item);
        paymentList.Remove(item.Product);
        (lastScanned, scannedAt) = (item.Product, Clock.Now);
        Sounds.scanner.Play(Node.WorldPosition);
        ShowScanned();
        item.Node.HopTo(scanner.Position + new Vector3(0, 0.08f, 0), item.Node.Rotation, 1, 0.08f, ToScannerTime)
            .Then(() => bag!.Pack(item.Product, IntoBagTime));
    }

    public override (Node Thing, Vector3 To)? NextDue =>
        paymentList.Count == 0 ? base.NextDue
        : paymentList[0].Get<DeliveryItemOnPayment>() is { } item ? (item.Node, bagPlace.WorldPosition)
        : null;

    public override bool ServeNext()
    {
        if (paymentList.Count == 0)
            return base.ServeNext();
        if (paymentList[0].Get<DeliveryItemOnPayment>() is not { } item)
            return false;
        Scan(item);
        return true;
    }

    protected override PaymentEntry MakePaymentEntry() => new PaymentEntryInAcception(this);

    protected override void Settle(bool byPlayer)
    {
        currentAI!.hasPaid = true;
        Deeds.Tell(new CustomerPaid(this));
        ServicePointSaveLoad.Save();
        Book(Bill, scanner.WorldPosition, showUI: byPlayer, flight: byPlayer);
        if (Bill > 0)
            jar.Tip(currentAI.animation.Hand);
        if (byPlayer)
            SoundManager.PlayEffect(Sounds.moneyCollectFromCustomer);
        else
            SoundManager.PlayPaymentChime(Node.WorldPosition);
        bag!.Node.MoveTo(handedOver, 0.35).Wait(0.5).Ease(Ease.SineInOut);
    }

    /// <summary>Returns the bag with everything that was bought. From now on it belongs to the customer.</summary>
    public ShoppingBag PackBag()
    {
        var packed = bag!;
        bag = null;
        return packed;
    }

    public override void Dismiss(CustomerAI customer)
    {
        if (currentAI != customer)
            return;
        foreach (var product in paymentList)
        {
            if (product.Get<DeliveryItemOnPayment>() is { } item)
                Pointer.Withdraw(item);
        }
        bag?.GiveBack();
        bag = null;
        counter.DestroyChildren();
        paymentList.Clear();
        Till.Show(0);
        base.Dismiss(customer);
    }
}

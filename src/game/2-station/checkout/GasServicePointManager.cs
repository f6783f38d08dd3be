using Tollaven.Engine;

namespace Tollaven;

/// <summary>The counter between the pumps, where drivers pay for their fuel.</summary>
public sealed class GasServicePointManager(PaymentLine line, Spot stand) : CheckoutCounter(line, stand, places)
{
    // The view leaves room for the panel: the driver is to the left of the till, and the till to the left of the panel.
    static readonly CounterPlaces places = new(Eye: new(0.12f, 2.2f, -1.5f), Yaw: 6, Pitch: 15,
        Tray: new(-0.2f, 1.27f, -0.26f), Till: new(0.36f, 1.33f, -0.28f), Reader: new(-0.43f, 1.36f, 0.21f));

    Node driverPlace = null!;
    FuelBillPanel panel = null!;
    FuelKiosk kiosk = null!;

    /// <summary>While held, the player may wait here for customers.</summary>
    public static readonly Holds OpensEarly = Game.Holds();
    /// <summary>While held, the player can't step behind the counter.</summary>
    public static readonly Holds Closed = Game.Holds();

    public override double HandBackTime => paymentType == PaymentType.Card ? FuelKiosk.TapTime : base.HandBackTime;

    Car? Car => (currentAI?.task as GasPaymentTask_Customer)?.car;

    public override bool MayEnter => base.MayEnter && !Closed.Any;
    protected override bool AllowsEmpty => OpensEarly.Any;
    protected override int Bill => Car!.Bill;
    protected override string Calculation => FuelBillPanel.Calculation(Car!);

    protected override void Created()
    {
        base.Created();
        panel = Hud.Add(new FuelBillPanel());
        kiosk = Add(new FuelKiosk());
        // Players can also step behind the counter by aiming at the driver.
        driverPlace = Node.Add(new Node("Driver place") { Layer = Layers.Interactable, Active = false });
        driverPlace.WorldPosition = line.GetLinePosition(1);
        driverPlace.Add(new BoxCollider(new(0.9f, 2.2f, 0.9f)) { Centre = new(0, 1.1f, 0), Trigger = true });
        Node.Add(new GasPaymentStandEntry(this));
    }

    protected override void Update()
    {
        base.Update();
        driverPlace.Active = currentAI != null && !PaymentAccepted;
        Till.Show(Car?.Bill ?? 0);
        if (ShowsBill && !panel.Active)
            panel.Open(Car!);
        else if (!ShowsBill && panel.Active)
            panel.Close();
    }

    protected override PaymentEntry MakePaymentEntry() => new PaymentEntryInGas(this);

    protected override void Settle(bool byPlayer)
    {
        var car = Car!;
        The.Traffic.MarkPaid(car);
        Deeds.Tell(new CustomerPaid(this));
        Book(car.Bill, Node.WorldPosition, showUI: byPlayer, flight: false);
        SoundManager.PlayPaymentChime(Node.WorldPosition);
        if (paymentType == PaymentType.Card)
            kiosk.Tap(HandBackPlace.Children[0]);
    }
}

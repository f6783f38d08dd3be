using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The counter between the pumps, where drivers pay for their fuel.</summary>
public sealed class GasServicePointManager(PaymentLine line, Spot stand) : CheckoutCounter(line, stand, places)
{
    // The view goes past the pole of the parasol; the driver stands left of the panel.
    static readonly CounterPlaces places = new(Eye: new(0.4f, 2.15f, -1.25f), Yaw: 8, Pitch: 18,
        Tray: new(-0.22f, 1.26f, -0.14f), Till: new(0.18f, 1.33f, -0.1f), Reader: new(-0.24f, 1.52f, 0.16f));

    Node driverPlace = null!;
    FuelBillPanel panel = null!;

    Car? Car => (currentAI?.task as GasPaymentTask_Customer)?.car;

    protected override int Bill => Car!.Bill;

    protected override void Created()
    {
        base.Created();
        panel = Hud.Add(new FuelBillPanel());
        // Whoever aims at the driver means the counter, too.
        driverPlace = Node.Add(new Node("Driver place") { Layer = Layers.Interactable, Active = false });
        driverPlace.WorldPosition = line.GetLinePosition(1);
        driverPlace.Add(new BoxCollider(new(0.9f, 2.2f, 0.9f)) { Centre = new(0, 1.1f, 0), Trigger = true });
        Node.Add(new GasPaymentStandEntry(this));
    }

    protected override void Update()
    {
        base.Update();
        driverPlace.Active = currentAI != null && !PaymentAccepted;
        if (ShowsBill && !panel.Active)
            panel.Open(Car!);
        else if (!ShowsBill && panel.Active)
            panel.Close();
    }

    protected override PaymentEntry MakePaymentEntry() => new PaymentEntryInGas(this);

    protected override void Settle(bool byPlayer)
    {
        var car = Car!;
        CarManager.Instance!.MarkPaid(car);
        Book(car.Bill, Node.WorldPosition, showUI: byPlayer, flight: false);
        SoundManager.PlayPaymentChime(Node.WorldPosition);
        if (paymentType == PaymentType.Card)
            App.Sounds.Play("scanBeep", 0.5f, at: Node.WorldPosition);
    }
}

/// <summary>The counter as the player sees it from the forecourt: he steps up to it.</summary>
public sealed class GasPaymentStandEntry(GasServicePointManager counter) : InteractableObject
{
    public override bool ConditionForFrame => counter.MayEnter;
    public override string ActionSprite => "PaymentTerminal";
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        counter.Enter();
    }
}

/// <summary>Money or a card that a driver holds out.</summary>
public sealed class PaymentEntryInGas(GasServicePointManager counter) : PaymentEntry(counter);

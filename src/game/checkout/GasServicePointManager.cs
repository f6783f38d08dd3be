using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The counter between the pumps, where drivers pay for their fuel.</summary>
public sealed class GasServicePointManager(PaymentLine line, Spot stand) : CheckoutCounter(line, stand)
{
    const double TapTime = 0.25;

    Node reader = null!, driverPlace = null!;
    PaymentEntryInGas card = null!, cash = null!;
    PaymentEntryInGas? held;
    FuelBillPanel panel = null!;
    int received;

    Car? Car => currentAI == null ? null : CarManager.Instance!.CarOf(currentAI);

    /// <summary>Held out, and nobody has taken it yet.</summary>
    public bool IsPaymentOffered => held != null && !PaymentAccepted && currentAI!.animation.IsPaymentOfferReady && !CheckoutPaymentScreens.AnyOpen;

    // Past the pole of the parasol; the driver stands left of the panel.
    protected override (Vector3, float, float) Eye => (new(0.4f, 2.15f, -1.25f), 8, 14);

    protected override void Created()
    {
        base.Created();
        reader = Node.Find("Card reader")!;
        (card, cash) = (Keep("bank_card"), Keep("bank_note"));
        panel = Hud.Add(new FuelBillPanel());
        // Whoever aims at the driver means the counter, too.
        driverPlace = Node.Add(new Node("Driver place") { Layer = Layers.Interactable, Active = false });
        driverPlace.WorldPosition = line.GetLinePosition(1);
        driverPlace.Add(new BoxCollider(new(0.9f, 2.2f, 0.9f)) { Centre = new(0, 1.1f, 0), Trigger = true });
        Node.Add(new GasPaymentStandEntry(this));
    }

    PaymentEntryInGas Keep(string model)
    {
        var thing = Node.Add(App.Assets.Model(model).Make());
        thing.Active = false;
        return thing.Add(new PaymentEntryInGas(this));
    }

    protected override void Update()
    {
        base.Update();
        driverPlace.Active = currentAI != null && !PaymentAccepted;
        var shows = IsPlayerUsing && currentAI != null && !PaymentAccepted && !CheckoutPaymentScreens.AnyOpen;
        if (shows && !panel.Active)
            panel.Open(Car!);
        else if (!shows && panel.Active)
            panel.Close();
    }

    /// <summary>A driver stands at the front.</summary>
    public void Welcome(CustomerAI driver) => (currentAI, PaymentAccepted) = (driver, false);

    /// <summary>What he is about to hold out. Only now it is decided how he pays.</summary>
    public Node Offer()
    {
        var chance = App.Random("register");
        paymentType = (PaymentType)chance.Whole(0, 2);
        received = Money.Tender(Car!.BillInCents, chance);
        held = paymentType == PaymentType.Cash ? cash : card;
        Offer(held);
        held.Node.Active = true;
        return held.Node;
    }

    public void TakePayment()
    {
        held!.Node.Active = false;
        OpenPayment(Car!.BillInCents, received, () => Accept(byPlayer: true));
    }

    public override bool ServeNext()
    {
        if (!IsPaymentOffered)
            return false;
        Accept(byPlayer: false);
        return true;
    }

    /// <summary>The car is settled and the money booked in one write: he pays once, whenever the game ends.</summary>
    void Accept(bool byPlayer)
    {
        using (StationPreferenceBatch.Begin())
        {
            var car = Car!;
            CarManager.Instance!.MarkPaid(car);
            Book(car.BillInCents, Node.WorldPosition, showUI: byPlayer, flight: false);
            StationPreferenceBatch.Save();
        }
        PaymentAccepted = true;
        SoundManager.PlayPaymentChime(Node.WorldPosition);
        if (paymentType == PaymentType.Card)
            Tap(held!.Node);
        else
            PutPaymentAway();
    }

    /// <summary>The card goes to the reader and back.</summary>
    void Tap(Node paid)
    {
        var hand = Node.ToLocal(paid.WorldPosition);
        paid.Active = true;
        paid.PickUpTo(Node);
        paid.TurnTo(Geometry.Turn(0, -40), TapTime);
        paid.MoveTo(reader.Position + new Vector3(0, 0.24f, 0), TapTime).Then(() =>
        {
            App.Sounds.Play("scanBeep", 0.5f, at: Node.WorldPosition);
            paid.MoveTo(hand, TapTime).Wait(0.1).Then(PutPaymentAway);
        });
    }

    void PutPaymentAway()
    {
        if (held == null)
            return;
        Withdraw(held);
        held.Node.PutInto(Node);
        held.Node.Active = false;
        held = null;
    }

    /// <summary>Done with him, or he is gone: the counter is free.</summary>
    public void Dismiss(CustomerAI driver)
    {
        if (currentAI != driver)
            return;
        PutPaymentAway();
        if (IsPlayerUsing)
            CheckoutPaymentScreens.Instance!.Close();
        currentAI = null;
    }
}

/// <summary>The counter as the player sees it from the forecourt: he steps up to it.</summary>
public sealed class GasPaymentStandEntry(GasServicePointManager counter) : InteractableObject
{
    public override bool ConditionForFrame => counter.IsEmpty
        && SimulationSceneComponents.Instance!.playerComponents is { IsHaveProductBoxInHand: false, playerScript.gasPomp: null };
    public override string ActionSprite => "PaymentTerminal";
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        if (counter.line.IsEmpty && counter.currentAI == null)
            SimulationGameComponents.Instance!.notificationManager.OpenNotification("No customer waiting...", 2.5f, NotificationManager.NotificationKind.Warning);
        else
            counter.Enter();
    }
}

/// <summary>Money or a card that a driver holds out.</summary>
public sealed class PaymentEntryInGas(GasServicePointManager counter) : InteractableObject
{
    public override bool ConditionForFrame => counter.IsServing && counter.IsPaymentOffered;
    protected override SimulationPlayer.States UsedIn => SimulationPlayer.States.InServicePoint;

    public override void Interact()
    {
        if (ConditionForFrame)
            counter.TakePayment();
    }
}

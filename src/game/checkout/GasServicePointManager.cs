using Tollaven.Engine;

namespace Tollaven;

/// <summary>The counter between the pumps, where drivers pay for their fuel.</summary>
public sealed class GasServicePointManager(PaymentLine line) : Component
{
    public readonly PaymentLine line = line;
    Node card = null!, cash = null!;
    Node? held;

    /// <summary>The driver who holds out his payment.</summary>
    public CustomerAI? ai { get; private set; }
    public PaymentType paymentType { get; private set; }
    public bool PaymentAccepted { get; private set; }
    public bool IsOffered => ai is { } driver && held != null && !PaymentAccepted && driver.animation.IsPaymentOfferReady;

    GasPaymentTask_Customer? Sale => ai?.task as GasPaymentTask_Customer;

    protected override void Created() => (card, cash) = (Keep("bank_card"), Keep("bank_note"));

    Node Keep(string model)
    {
        var thing = Node.Add(App.Assets.Model(model).Make());
        thing.Active = false;
        return thing;
    }

    /// <summary>What he is about to hold out. Only now it is decided how he pays.</summary>
    public Node Offer(CustomerAI driver)
    {
        (ai, PaymentAccepted) = (driver, false);
        paymentType = (PaymentType)App.Random("register").Whole(0, 2);
        held = paymentType == PaymentType.Cash ? cash : card;
        held.Active = true;
        return held;
    }

    /// <summary>Takes what is held out. False when there is nothing to take.</summary>
    public bool ServeNext()
    {
        if (!IsOffered)
            return false;
        Book();
        SoundManager.PlayPaymentChime(Node.WorldPosition);
        PutAway();
        return true;
    }

    /// <summary>The car is settled and the money booked in one write: he pays once, whenever the game ends.</summary>
    void Book()
    {
        using var _ = StationPreferenceBatch.Begin();
        var (car, bill) = (CarManager.Instance!.CarOf(ai!)!, Sale!.bill);
        CarManager.Instance.MarkPaid(car);
        if (bill > 0)
            SimulationGameComponents.Instance!.moneyManager.IncreaseMoneyAndWrite(bill, Node.WorldPosition, showUI: true, showInDayStatistics: true, "customer_payment");
        DayStatistics.IncreaseCustomerCount();
        SimulationGameComponents.Instance!.starManager.IncreaseExp(1, Node.WorldPosition, "customer_payment", showUI: false);
        StationPreferenceBatch.Save();
        PaymentAccepted = true;
    }

    void PutAway()
    {
        held?.PutInto(Node);
        if (held != null)
            held.Active = false;
        held = null;
    }

    /// <summary>Done with him, or he is gone: the counter is free.</summary>
    public void Dismiss(CustomerAI driver)
    {
        if (ai != driver)
            return;
        PutAway();
        ai = null;
    }
}

/// <summary>The counter itself, as the player uses it.</summary>
public sealed class GasPaymentStandEntry(GasServicePointManager counter) : InteractableObject
{
    public override bool ConditionForFrame => counter.IsOffered;
    public override string ActionSprite => "PaymentTerminal";

    public override void Interact()
    {
        base.Interact();
        CloseFrame();
        counter.ServeNext();
    }
}

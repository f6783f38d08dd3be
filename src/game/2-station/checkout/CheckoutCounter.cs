using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public enum PaymentType { Cash, Card }

/// <summary>Places on a counter, in its local coordinates.</summary>
/// <param name="Tray">Where change is counted out.</param>
/// <param name="Till">Where cash comes from and goes to.</param>
/// <param name="Reader">Where a card lies while the player types the amount.</param>
public sealed record CounterPlaces(Vector3 Eye, float Yaw, float Pitch, Vector3 Tray, Vector3 Till, Vector3 Reader);

/// <summary>A counter where people pay. The player or a hired worker serves them.</summary>
public abstract class CheckoutCounter(PaymentLine line, Spot stand, CounterPlaces places) : Component
{
    /// <summary>Seconds that money or a card takes from the hand to the counter.</summary>
    public const double HandOverTime = 0.25;

    public readonly PaymentLine line = line;
    /// <summary>The worker who belongs to this counter.</summary>
    public Worker? attendant;
    /// <summary>The worker who serves here now. That can also be the attendant of another counter.</summary>
    Component? worker;
    CounterStand playersStand = null!;
    StationButton exitButton = null!;
    ChangeTray tray = null!;
    Node reader = null!;
    PaymentEntry? held;
    int received;

    /// <summary>The customer who is being served.</summary>
    public CustomerAI? currentAI { get; private set; }
    public PaymentType paymentType { get; private set; }
    /// <summary>The cash or card that the customer holds out. Null after it was taken.</summary>
    public Node? paymentObject => held?.Node;
    public bool IsPaymentOffered => held != null && currentAI!.animation.IsPaymentOfferReady;
    /// <summary>True while the player gives change or types the amount.</summary>
    public bool IsPaying { get; private set; }
    /// <summary>True if the customer has paid and is about to go.</summary>
    public bool PaymentAccepted { get; private set; }
    /// <summary>Where the customer picks up their change or card.</summary>
    public Node HandBackPlace => paymentType == PaymentType.Cash ? tray.Node : reader;
    /// <summary>Seconds from the payment until the customer takes their change or card.</summary>
    public virtual double HandBackTime => HandOverTime;

    public bool IsPlayerUsing => playersStand is { IsTaken: true };
    public bool IsEmpty => !IsPlayerUsing && worker is not { IsLive: true };
    /// <summary>True if a worker on duty looks after the counter and its pumps, so that nobody has to call the player.</summary>
    public bool IsStaffed => attendant is { IsLive: true, IsOnDuty: true };
    /// <summary>Where staff stand. It is closer than the player's place, so that they can reach across the counter.</summary>
    public Spot StaffPoint => stand with { Place = stand.Place + Geometry.Turn(stand.Yaw).Forward() * 0.3f };

    /// <summary>True if the player may serve here as soon as their hands are free.</summary>
    public virtual bool MayEnter => IsEmpty;

    /// <summary>True if the player stands behind the counter and no window is open.</summary>
    public bool IsServing => IsPlayerUsing && The.Player.State == SimulationPlayer.States.InServicePoint &&
        !OnboardingModalScope.AnyModalOpen;

    /// <summary>The node that lessons point at.</summary>
    public virtual Node TutorialPoint => Node;
    public Button ExitButton => exitButton;
    /// <summary>True if the player may stay here without a customer.</summary>
    protected abstract bool AllowsEmpty { get; }
    /// <summary>True if the player can't leave.</summary>
    protected virtual bool HoldsPlayer => false;

    protected static Element Hud => (Element)The.Hud.Node;

    protected CounterPointer Pointer { get; private set; } = null!;
    protected Till Till { get; private set; } = null!;
    /// <summary>True if the player has a customer and no payment screen is open yet.</summary>
    protected bool ShowsBill => IsPlayerUsing && currentAI != null && !IsPaying && !PaymentAccepted;
    /// <summary>What the customer owes, in cents.</summary>
    protected abstract int Bill { get; }
    /// <summary>The calculation behind the bill in one line, such as litres times price. Null if there is none.</summary>
    protected virtual string? Calculation => null;

    protected override void Created()
    {
        var eye = Node.Add(new Node("View") { Position = places.Eye, Rotation = Geometry.Turn(places.Yaw, places.Pitch), Active = false });
        playersStand = Add(new CounterStand(this, stand, eye.Add(new View())));
        Pointer = eye.Add(new CounterPointer(Hud));
        Till = Node.Part("Till").Add(new Till());
        tray = Node.Add(new Node("Change") { Position = places.Tray }).Add(new ChangeTray(places.Till - places.Tray));
        reader = Node.Add(new Node("Card") { Position = places.Reader });
        exitButton = Hud.Add(new StationButton("", Style.Close, Leave) { Name = "Step away", Icon = "Close", Key = "back", Active = false })
            .Put(43, 108, 84, 84);
    }

    protected override void Update()
    {
        Till.IsOpen = (IsPaying || PaymentAccepted && worker != null) && paymentType == PaymentType.Cash;
        if (!IsPlayerUsing)
            return;
        exitButton.Active = IsServing && !IsPaying && !HoldsPlayer;
        if (currentAI == null && line.IsEmpty && IsServing && !AllowsEmpty)
            Leave();
    }

    // Player and staff

    /// <summary>Puts the player behind the counter. If nobody is waiting there, a toast says so instead.</summary>
    public void Enter()
    {
        if (IsPlayerUsing)
            return;
        if (line.customers.TrueForAll(customer => customer == currentAI && PaymentAccepted) && !AllowsEmpty)
        {
            The.Toasts.OpenNotification("No customer waiting...", 2.5f, NotificationKind.Warning);
            return;
        }
        playersStand.Take();
    }

    void Leave()
    {
        if (!IsPlayerUsing)
            return;
        playersStand.Leave();
        exitButton.Active = false;
        if (IsPaying)
            OfferAgain();
    }

    protected override void Disabled()
    {
        if (!Scene.IsClosing && !App.IsQuitting)
            Leave();
        else if (IsPlayerUsing)
            playersStand.ReleaseScreen();
    }

    /// <summary>Lets a worker take over the counter. Returns false if somebody else already serves there.</summary>
    public bool TryStaff(Component worker)
    {
        if (!IsEmpty)
            return false;
        this.worker = worker;
        return true;
    }

    public void Unstaff(Component worker)
    {
        if (this.worker == worker)
            this.worker = null;
    }

    /// <summary>For staff: the next thing to take, and where it goes. Null if nothing is due.</summary>
    public virtual (Node Thing, Vector3 To)? NextDue =>
        IsPaymentOffered ? (held!.Node, Node.ToWorld(paymentType == PaymentType.Cash ? places.Till : places.Reader)) : null;

    /// <summary>For staff: takes the next step. Returns false if nothing is due.</summary>
    public virtual bool ServeNext()
    {
        if (!IsPaymentOffered)
            return false;
        TakeFromHand();
        if (paymentType == PaymentType.Cash)
            tray.Show(Money.Count(received - Bill));
        Accept(byPlayer: false);
        return true;
    }

    /// <summary>Called for the interact key. Scans, takes the payment or confirms it, whichever is due.</summary>
    public bool InteractWithOfferedPayment()
    {
        if (!IsServing)
            return false;
        if (IsPaying)
            return The.PaymentScreens.Open!.Accept();
        if (Pointer.Next is not { } thing)
            return false;
        thing.Interact();
        return true;
    }

    // Sales

    /// <summary>Call this when a customer has reached the front of the line.</summary>
    public void Welcome(CustomerAI customer) => (currentAI, PaymentAccepted) = (customer, false);

    /// <summary>Decides for a bill how the customer pays, and how many cents they hand over. Null leaves it to chance.</summary>
    public static Func<int, (PaymentType Type, int Cents)?> Arranged { get; set; } = static _ => null;

    /// <summary>Decides whether the customer pays with cash or a card, and makes them hold it out.</summary>
    public void Offer()
    {
        var chance = App.Random("register");
        (paymentType, received) = ((PaymentType)chance.Whole(0, 2), Money.Tender(Bill, chance));
        if (Arranged(Bill) is { } arranged)
            (paymentType, received) = arranged;
        HoldOut();
    }

    void HoldOut()
    {
        var thing = paymentType == PaymentType.Cash ? CustomerComponents.MakeCash(received) : CustomerComponents.MakeCard();
        Pointer.Offer(held = thing.Add(MakePaymentEntry()));
        currentAI!.animation.Payment(thing);
    }

    protected abstract PaymentEntry MakePaymentEntry();

    /// <summary>Takes the payment from the customer's hand, and lets the player give change or type the amount.</summary>
    public void TakePayment()
    {
        TakeFromHand();
        currentAI!.animation.LowerArm();
        IsPaying = true;
        if (paymentType == PaymentType.Cash)
            The.PaymentScreens.cash.Open(Bill, Calculation, received, tray, () => Accept(byPlayer: true));
        else
            The.PaymentScreens.card.Open(Bill, Calculation, () => Accept(byPlayer: true));
    }

    void TakeFromHand()
    {
        var thing = held!.Node;
        Pointer.Withdraw(held);
        held = null;
        if (paymentType == PaymentType.Cash)
        {
            thing.PickUpTo(Node);
            thing.HopTo(places.Till, Quaternion.Identity, 1, 0.15f, HandOverTime).Then(thing.Destroy);
        }
        else
        {
            thing.PickUpTo(reader);
            thing.HopTo(default, Geometry.Turn(180, 30), 1, 0.1f, HandOverTime);
        }
    }

    /// <summary>
    /// Puts the payment back into the customer's hand because the player has left. The next person who serves can take it.
    /// </summary>
    void OfferAgain()
    {
        ClearPayment();
        if (currentAI is { IsLive: true })
            HoldOut();
    }

    /// <summary>
    /// Books the money and marks the customer as having paid, in a single write. So nobody pays twice, whenever the game ends.
    /// </summary>
    void Accept(bool byPlayer)
    {
        (IsPaying, PaymentAccepted) = (false, true);
        using var _ = StationPreferenceBatch.Begin();
        Settle(byPlayer);
        StationPreferenceBatch.Save();
    }

    /// <summary>Marks the customer as having paid, then books the bill.</summary>
    protected abstract void Settle(bool byPlayer);

    /// <summary>Frees the counter after the customer was served or has left.</summary>
    public virtual void Dismiss(CustomerAI customer)
    {
        if (currentAI != customer)
            return;
        ClearPayment();
        (currentAI, PaymentAccepted) = (null, false);
    }

    void ClearPayment()
    {
        if (IsPaying)
            The.PaymentScreens.Close();
        if (held != null)
            Pointer.Withdraw(held);
        (held, IsPaying) = (null, false);
        HandBackPlace.DestroyChildren();
    }

    /// <summary>Books a paid bill in a single write: the money, a star, and one more customer in the day's results.</summary>
    public static void Book(int cents, Vector3 from, bool showUI, bool flight)
    {
        using var _ = StationPreferenceBatch.Begin();
        if (cents > 0)
        {
            The.Cash.IncreaseCurrencyAndSave(Money.Dollars(cents), "customer_payment",
                position: from, showUI: showUI, showInDayStatistics: true);
            The.Stars.IncreaseExp(1, from, "customer_payment", flight);
        }
        DayStatistics.IncreaseCustomerCount();
        StationPreferenceBatch.Save();
    }
}

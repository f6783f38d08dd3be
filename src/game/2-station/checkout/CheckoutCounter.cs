using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public enum PaymentType { Cash, Card }

/// <summary>Where things happen on a counter, in its own measures.</summary>
/// <param name="Tray">Where change is counted out.</param>
/// <param name="Till">Where cash comes from and goes to.</param>
/// <param name="Reader">Where a card lies while its sum is typed.</param>
public sealed record CounterPlaces(Vector3 Eye, float Yaw, float Pitch, Vector3 Tray, Vector3 Till, Vector3 Reader);

/// <summary>A counter where people pay. The player serves them, or somebody he hired.</summary>
public abstract class CheckoutCounter(PaymentLine line, Spot stand, CounterPlaces places) : Component
{
    /// <summary>Seconds that money or a card takes from the hand to the counter.</summary>
    public const double HandOverTime = 0.25;

    public readonly PaymentLine line = line;
    /// <summary>Whose counter it is when he is hired.</summary>
    public Worker? attendant;
    /// <summary>Who serves here just now in the player's place; at times it is the other counter's attendant.</summary>
    Component? worker;
    CounterStand playersStand = null!;
    StationButton exitButton = null!;
    ChangeTray tray = null!;
    Node reader = null!;
    PaymentEntry? held;
    int received;

    /// <summary>Who is being served.</summary>
    public CustomerAI? currentAI { get; private set; }
    public PaymentType paymentType { get; private set; }
    /// <summary>The cash or card that the customer holds out, until it is taken.</summary>
    public Node? paymentObject => held?.Node;
    public bool IsPaymentOffered => held != null && currentAI!.animation.IsPaymentOfferReady;
    /// <summary>Cash or card is taken, and the player counts or types.</summary>
    public bool IsPaying { get; private set; }
    /// <summary>The customer has paid and is about to go.</summary>
    public bool PaymentAccepted { get; private set; }
    /// <summary>Where the customer's change or card waits for him.</summary>
    public Node HandsBack => paymentType == PaymentType.Cash ? tray.Node : reader;
    /// <summary>Seconds from the payment until the customer takes his change or card.</summary>
    public virtual double HandBackTime => HandOverTime;

    public bool IsPlayerUsing => playersStand is { IsTaken: true };
    public bool IsEmpty => !IsPlayerUsing && worker is not { IsLive: true };
    /// <summary>Somebody on duty will see to it and to its pumps, so nobody calls the player.</summary>
    public bool IsStaffed => attendant is { IsLive: true, IsOnDuty: true };
    /// <summary>Staff stand closer than the player, to reach across it.</summary>
    public Spot StaffPoint => stand with { Place = stand.Place + Geometry.Turn(stand.Yaw).Forward() * 0.3f };

    /// <summary>The counter is free, and so are the player's hands.</summary>
    public virtual bool MayEnter => IsEmpty && !The.Player.HoldsItem;

    /// <summary>The player stands behind the counter, and nothing else wants his attention.</summary>
    public bool IsServing => IsPlayerUsing && The.Player.State == SimulationPlayer.States.InServicePoint &&
        !OnboardingModalScope.AnyModalOpen;

    /// <summary>What a lesson leads the player to.</summary>
    public virtual Node TutorialPoint => Node;
    public Button ExitButton => exitButton;
    /// <summary>In a lesson the player may wait here for a customer.</summary>
    protected abstract bool AllowsEmpty { get; }
    /// <summary>A lesson keeps the player here.</summary>
    protected virtual bool HoldsPlayer => false;

    protected static Element Hud => (Element)The.Hud.Node;

    protected CounterPointer Pointer { get; private set; } = null!;
    protected Till Till { get; private set; } = null!;
    /// <summary>The player has a customer before him, and no payment screen yet.</summary>
    protected bool ShowsBill => IsPlayerUsing && currentAI != null && !IsPaying && !PaymentAccepted;
    /// <summary>What the customer owes, in cents.</summary>
    protected abstract int Bill { get; }
    /// <summary>How the bill comes about, where that can be said in a line.</summary>
    protected virtual string? Reckoning => null;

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

    // who runs it

    /// <summary>The player steps behind it, if there is anybody to serve.</summary>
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
        playersStand.GiveUp();
        exitButton.Active = false;
        if (IsPaying)
            OfferAgain();
    }

    protected override void Disabled()
    {
        if (!Scene.IsClosing && !App.IsQuitting)
            Leave();
        else if (IsPlayerUsing)
            playersStand.LetScreenGo();
    }

    /// <summary>A worker takes the counter over, unless somebody has it.</summary>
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

    /// <summary>For staff: what they take next, if anything is due, and where it goes.</summary>
    public virtual (Node Thing, Vector3 To)? NextDue =>
        IsPaymentOffered ? (held!.Node, Node.ToWorld(paymentType == PaymentType.Cash ? places.Till : places.Reader)) : null;

    /// <summary>For staff: does the next thing that is due. False when there is none.</summary>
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

    /// <summary>The interact key: scans, takes or confirms, whichever is due.</summary>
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

    // a sale

    /// <summary>Somebody stands at the front.</summary>
    public void Welcome(CustomerAI customer) => (currentAI, PaymentAccepted) = (customer, false);

    /// <summary>What a customer holds out for a bill, and how many cents of it, where that is not left to chance.</summary>
    public static Func<int, (PaymentType Type, int Cents)?> Arranged { get; set; } = static _ => null;

    /// <summary>The customer holds out cash or a card. Only now it is decided which.</summary>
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

    /// <summary>The player takes what the customer holds out: he gives change, or types in the sum.</summary>
    public void TakePayment()
    {
        TakeFromHand();
        currentAI!.animation.LowerArm();
        IsPaying = true;
        if (paymentType == PaymentType.Cash)
            The.PaymentScreens.cash.Open(Bill, Reckoning, received, tray, () => Accept(byPlayer: true));
        else
            The.PaymentScreens.card.Open(Bill, Reckoning, () => Accept(byPlayer: true));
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

    /// <summary>Nobody counts any more: the money is in the customer's hand again, for whoever serves next.</summary>
    void OfferAgain()
    {
        ClearPayment();
        if (currentAI is { IsLive: true })
            HoldOut();
    }

    /// <summary>One write books the money and notes that the customer has paid: he pays once, whenever the game ends.</summary>
    void Accept(bool byPlayer)
    {
        (IsPaying, PaymentAccepted) = (false, true);
        using var _ = StationPreferenceBatch.Begin();
        Settle(byPlayer);
        StationPreferenceBatch.Save();
    }

    /// <summary>Notes that the customer has paid, then books the bill.</summary>
    protected abstract void Settle(bool byPlayer);

    /// <summary>The customer is served, or gone: the counter is free.</summary>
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
        HandsBack.DestroyChildren();
    }

    /// <summary>What every paid bill brings, in one write: money, a star, and one more in the day's count.</summary>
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

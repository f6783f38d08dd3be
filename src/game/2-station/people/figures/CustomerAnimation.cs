using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays how a figure walks, waits, reaches for things and pays.</summary>
public sealed class CustomerAnimation : Component
{
    /// <summary>Seconds from the start of a reaching clip until the hand grasps the thing.</summary>
    public const float GraspsAt = 0.6f;
    /// <summary>Seconds from the start of a reaching clip until the hand drops the thing.</summary>
    public const float DropsAt = 1.17f;
    public const float ReachTime = 1.5f;

    // metres per second at which the feet in each walking clip don't slide over the ground
    const float EmptyPace = 2.4f, BagPace = 2, StepPace = 1.333f;
    const float ShortDistance = 1.3f, StrollPace = 1.9f; // metres, and metres per second; shorter or slower walks have small steps

    const double GraspTime = 0.12;
    const float HandBack = 0.4f;
    const float OfferSize = 1.25f;
    const float MostLean = 4, LeanPerTurn = 0.02f;
    const float HeadSpeed = 120, HeadReach = 50; // degrees
    const float NoticeDistance = 3.4f; // metres
    const float DetailDistance = 40; // metres from the camera; further away, nobody sees a head turn

    /// <summary>Money is held in front of the fingers, so that they don't hide it.</summary>
    static readonly Vector3 Offered = new(0, 0.065f, 0.02f);

    /// <summary>The transitions to walking, which all standing motions share.</summary>
    internal static readonly (string, string)[] WalksOff = [("Walk", "Walking"), ("Step", "Stepping")];

    internal static readonly Motion[] Motions =
    [
        new("Idle", WalksOff),
        new("Idle shift", [.. WalksOff, ("", "Idle")]) { Clip = "IdleShift", Loops = false, Fade = 0.6f },
        new("Look around", [.. WalksOff, ("", "Idle")]) { Clip = "LookAround", Loops = false, Fade = 0.4f },
        new("Grumble", [.. WalksOff, ("", "Idle")]) { Loops = false, Fade = 0.3f },
        new("Impatient", [.. WalksOff, ("!Impatient", "Idle")]) { Clip = "ArmsFolded", Fade = 0.5f },
        new("Walking", ("!Walk", "Idle")) { Clip = "WalkFast" },
        new("Stepping", ("Walk", "Walking"), ("!Step", "Idle")) { Clip = "Walk" },
        new("Hop", [.. WalksOff, ("", "Idle")]) { Loops = false, Fade = 0.1f },
        new("Reach high", ("", "Idle")) { Clip = "ReachHigh", Loops = false },
        new("Reach up", ("", "Idle")) { Clip = "Reach", Loops = false },
        new("Reach down", ("", "Idle")) { Clip = "ReachLow", Loops = false },
        new("Lay out", ("", "Idle")) { Clip = "PutDown", Loops = false },
        new("Payment start", ("", "Payment offer")) { Clip = "HoldOutStart", Loops = false },
        new("Payment offer") { Clip = "HoldOut", Fade = 0.1f },
        new("Payment end", ("", "Idle")) { Clip = "Take", Loops = false },
    ];

    Animator animator = null!;
    Bones bones = null!;
    double fidgetsAt;
    bool hasBasket, hasBag, armIsTaken;
    Routine? finish;
    Vector3? reachesFor;
    float headYaw, headPitch;

    /// <summary>How fast the figure turns while it walks, in degrees per second.</summary>
    public float Turning { get; set; }
    /// <summary>The point that the figure looks at while it stands.</summary>
    public Vector3? LooksAt { get; set; }

    /// <summary>While true, the figure folds its arms and frowns, because nobody serves it.</summary>
    public bool IsImpatient { get; set; }

    protected override void Created()
    {
        animator = Get<Animator>()!;
        bones = Get<Bones>()!;
    }

    protected override void Enabled()
    {
        // Two people side by side shouldn't move in step.
        animator.Time = Chance.Between(0, animator.Length);
        PlanFidget();
    }

    Chance Chance => App.Random("people");
    IReadOnlyDictionary<string, Clip> Clips => App.Assets.Model("people_clips").Clips;

    void PlanFidget() => fidgetsAt = Clock.Now + Chance.Between(4, 14);

    public void Idle()
    {
        animator.Set("Walk", false);
        animator.Set("Step", false);
        animator.Speed = 1;
    }

    /// <summary>
    /// Plays the walk. Over a short distance, the figure takes small steps, unless it is already walking normally.
    /// </summary>
    public void Walk(float speed, float way, float mostSpeed)
    {
        var strides = hasBag || animator.State == "Walking" || way > ShortDistance && mostSpeed >= StrollPace;
        animator.Set("Walk", strides);
        animator.Set("Step", !strides);
        animator.Speed = animator.State switch
        {
            "Walking" => speed / (hasBag ? BagPace : EmptyPace) / Node.Scale.Y,
            "Stepping" => speed / StepPace / Node.Scale.Y,
            _ => 1,
        };
    }

    /// <summary>Plays a jump. A bag stays upright meanwhile.</summary>
    public void Hop()
    {
        Idle();
        animator.Play("Hop");
        if (hasBag)
            animator.PlayOn("rig:RightShoulder", "IdleBag", 0);
    }

    protected override void Update()
    {
        // While the figure reaches for something, the clip moves the arm with the basket out of the way.
        var takesArm = hasBasket && !IsReaching;
        if (takesArm != armIsTaken)
            animator.PlayOn("rig:LeftShoulder", (armIsTaken = takesArm) ? "IdleBasket" : null);
        animator.Set("Impatient", IsImpatient);
        if (IsImpatient && animator.State == "Idle")
            animator.Play("Impatient");
        if (animator.State != "Idle" || hasBag || Clock.Now < fidgetsAt)
            return;
        animator.Play(Chance.Happens(0.6f) || NoticesPlayer ? "Idle shift" : "Look around");
        PlanFidget();
        fidgetsAt += animator.Length;
    }

    /// <summary>Makes the figure tap its foot and look at its watch, if it is only standing around.</summary>
    public void Grumble()
    {
        if (animator.State is "Idle" or "Idle shift" or "Look around" or "Impatient")
            animator.Play("Grumble");
    }

    /// <summary>Plays how the figure takes a thing from a shelf and puts it into the basket.</summary>
    public void Reach(bool up, Vector3 thing)
    {
        animator.Play(up && thing.Y - Node.WorldPosition.Y > 1.7f ? "Reach high" : up ? "Reach up" : "Reach down");
        reachesFor = thing;
    }

    /// <summary>Hangs a basket on the left arm.</summary>
    public void CarryBasket(Node basket)
    {
        bones.Hold(basket, "rig:Basket");
        hasBasket = true;
        animator.Replace("ArmsFolded", Clips["HandOnHip"]);
        basket.Scale = new(0.01f);
        basket.ScaleTo(Vector3.One, 0.25).Ease(Ease.CubicOut);
    }

    /// <summary>Plays how the figure puts its goods on the counter.</summary>
    public void LayOut() => animator.Play("Lay out");

    /// <summary>Takes a full bag off the counter. The figure carries it from then on.</summary>
    public IEnumerator<Wait> TakeBag(Node bag)
    {
        animator.Play("Payment end");
        reachesFor = bag.WorldPosition;
        yield return Wait.Seconds(GraspsAt);
        Take(bag, default);
        animator.Replace("Idle", Clips["IdleBag"]);
        animator.Replace("WalkFast", Clips["WalkBag"]);
        hasBag = true;
        yield return Wait.Seconds(animator.Length - GraspsAt);
    }

    /// <summary>Moves a thing from its place into the right hand.</summary>
    public void Take(Node thing, Vector3 grip, double seconds = GraspTime, float arc = 0)
    {
        var (place, turn) = (thing.WorldPosition, thing.WorldRotation);
        bones.Hold(thing, "rig:RightHold");
        (thing.WorldPosition, thing.WorldRotation) = (place, turn);
        thing.HopTo(-grip, Quaternion.Identity, 1, arc, seconds);
    }

    /// <summary>Frees the arm that carried the basket.</summary>
    public void NoCarrying()
    {
        hasBasket = false;
        animator.Replace("ArmsFolded", Clips["ArmsFolded"]);
    }

    public Vector3 Hand => bones.Place("rig:RightHold");

    /// <summary>Holds out money or a card until it is taken.</summary>
    public void Payment(Node offer)
    {
        bones.Hold(offer, "rig:RightHold");
        (offer.Position, offer.Scale) = (Offered, new(0.01f));
        offer.ScaleTo(new(OfferSize), 0.3).Ease(Ease.CubicOut);
        RaiseArm();
    }

    /// <summary>Holds out the right hand, unless the figure already does.</summary>
    public void RaiseArm()
    {
        if (animator.State is not ("Payment start" or "Payment offer"))
            animator.Play("Payment start");
    }

    /// <summary>Lowers the arm while the player counts change or types the sum.</summary>
    public void LowerArm() => animator.Play("Idle", HandBack);

    /// <summary>Takes the change or the card off the tray and puts it away. Returns false if the figure is already doing this.</summary>
    public bool TryPlayPaymentCompletion(Node? tray, Action completed)
    {
        if (!IsLive || finish is { IsDone: false })
            return false;
        finish = Run(Finish([.. tray?.Children ?? []], completed));
        return true;
    }

    IEnumerator<Wait> Finish(List<Node> things, Action completed)
    {
        for (var i = 0; i < things.Count; i++)
            Take(things[i], -Offered - new Vector3(0, 0.012f * i, 0), CheckoutCounter.HandOverTime, 0.12f);
        yield return Wait.Seconds(CheckoutCounter.HandOverTime);
        animator.Play("Idle", HandBack);
        foreach (var thing in things)
            thing.HopTo(default, thing.Rotation, 0.2f, 0, HandBack).Then(thing.Destroy);
        yield return Wait.Seconds(HandBack / 2);
        completed();
    }

    public bool IsPaymentOfferReady => animator is { State: "Payment offer", IsFading: false };

    protected override void LateUpdate()
    {
        if (!IsSeen)
            return;
        if (animator.State == "Walking")
            bones.Turn("rig:Spine", 0, 0, -Math.Clamp(Turning * LeanPerTurn, -MostLean, MostLean));
        TurnHead();
        if (IsImpatient)
            Frown();
        if (reachesFor is { } thing)
            GuideHand(thing);
    }

    bool IsSeen => Vector3.DistanceSquared(App.Look.Camera.Place, Node.WorldPosition) < DetailDistance * DetailDistance &&
        Townspeople.IsInView(Node.WorldPosition);

    /// <summary>True if the player is near and in front of the figure, which then looks at them.</summary>
    bool NoticesPlayer => (App.Look.Camera.Place - Node.WorldPosition).Flat() is var way &&
        way.Length() < NoticeDistance && Vector3.Dot(way, Node.Forward) > 0;

    void TurnHead()
    {
        var (yaw, pitch) = (0f, 0f);
        if ((NoticesPlayer ? App.Look.Camera.Place : LooksAt) is { } point &&
            animator.State is "Idle" or "Idle shift" or "Impatient" or "Payment start" or "Payment offer")
        {
            var way = point - bones.Place("rig:Head");
            yaw = Geometry.AngleTo(Node.WorldRotation.Yaw(), way.Yaw());
            // Nobody turns their head towards something behind them.
            yaw = MathF.Abs(yaw) > 100 ? 0 : Math.Clamp(yaw, -HeadReach, HeadReach);
            pitch = Math.Clamp(way.Pitch(), -25, 30);
        }
        var most = HeadSpeed * Clock.Delta;
        headYaw = Geometry.Towards(headYaw, yaw, most);
        headPitch = Geometry.Towards(headPitch, pitch, most);
        if (headYaw != 0 || headPitch != 0)
            bones.Turn("rig:Head", headYaw, headPitch);
    }

    /// <summary>Turns the smile upside down and lowers the eyebrows.</summary>
    void Frown()
    {
        bones.Turn("rig:Mouth", 0, -8, 180);
        bones.Turn("rig:LeftBrow", 0, 0, -15);
        bones.Turn("rig:RightBrow", 0, 0, 15);
    }

    bool IsReaching => animator.State is "Reach high" or "Reach up" or "Reach down" or "Lay out" or "Payment end";

    /// <summary>Moves the hand exactly to the thing. The clip alone only reaches in roughly the right direction.</summary>
    void GuideHand(Vector3 thing)
    {
        const float Begins = 0.2f, Meets = 0.52f, Leaves = 0.66f, Over = 1;
        var time = (float)animator.Time;
        if (!IsReaching || time > Over)
        {
            reachesFor = null;
            return;
        }
        var share = time < Meets ? (time - Begins) / (Meets - Begins) : 1 - (time - Leaves) / (Over - Leaves);
        // The arm turns the hand, but what it holds stays upright.
        var held = bones.Facing("rig:RightHold");
        bones.Reach("rig:RightHand", thing, Ease.SineInOut.At(Math.Clamp(share, 0, 1)));
        bones.Swing("rig:RightHold", held * Quaternion.Inverse(bones.Facing("rig:RightHold")));
    }
}

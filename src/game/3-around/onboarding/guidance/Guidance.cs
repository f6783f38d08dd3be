using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Lets lessons say what to do and point at things. Each call counts for one frame only. So a lesson repeats it in every frame, and never
/// has to clean up.
/// </summary>
public sealed class Guidance(StationOnboardingPresentation presentation, TutorialCameraFocus focus, Signpost signpost) : Component
{
    const float PointerLift = 0.3f, LiftPerMetre = 0.06f; // metres above the target, and more with distance, to keep it visible
    const double TurnsBackAfter = 3;
    const float ServingDistance = 10; // metres to the car

    Node? lastWorldTarget, pointerPlace, marker;
    (Node? Target, double At) previous; // the target before this one, and when it was replaced
    SimulationPlayer.States lastWorldState;
    bool focusedTarget, hasPointer;
    (string Pattern, string Gap, string Text) filled = ("", "", "");
    double filledAmount;

    public StationOnboardingPresentation Presentation => presentation;
    public TutorialCameraFocus Focus => focus;
    /// <summary>What the pointer leads to, which may be around a corner or behind a door. Null if it points at nothing.</summary>
    public Node? Goal { get; private set; }

    /// <summary>Shows an instruction without pointing at anything.</summary>
    public void Guide(string title, string body) => presentation.helper.Say(title, body);

    /// <summary>Shows an instruction. If the button is visible, a hand points at it.</summary>
    public void UI(Element? target, string title, string body)
    {
        Guide(title, body);
        presentation.PointUI(target);
    }

    /// <summary>Like <see cref="UI"/>, for a button that the player may ignore. So the rest of the screen isn't darkened.</summary>
    public void WaitingUI(Element? target, string title, string body)
    {
        UI(target, title, body);
        presentation.HideShade();
    }

    /// <summary>
    /// Shows an instruction and leads the player to a thing. The view turns to it once. When the player looks at it from nearby, a hand
    /// points at the button that uses it. At a counter, where the mouse is free, the hand points at the thing itself.
    /// </summary>
    /// <param name="directTap">The hand always points at the thing itself, not at the button.</param>
    /// <param name="guidanceTarget">What the pointer and the view go to, if not the thing itself.</param>
    public void World(Node? target, string title, string body, bool directTap = false, bool allowPlacementFocus = false,
        Node? guidanceTarget = null, bool dim = true)
    {
        Guide(title, body);
        if (target == null)
            return;
        if (target != lastWorldTarget || The.Player.State != lastWorldState)
        {
            // In a doorway, each step may switch between two targets. If the view turned every time, the player could never walk away.
            focusedTarget = The.Player.State == lastWorldState && target == previous.Target && App.Real.Now < previous.At + TurnsBackAfter;
            previous = (lastWorldTarget, App.Real.Now);
            lastWorldTarget = target;
            lastWorldState = The.Player.State;
        }

        if (The.Player.IsFree || allowPlacementFocus && The.Player.State == SimulationPlayer.States.InObjectPlacement)
        {
            Point(guidanceTarget ?? target);
            if (!focusedTarget && !IsPlayerBusy)
                focusedTarget = Focus.Request(signpost.Towards(Goal!), allowPlacement: allowPlacementFocus);
        }

        if (The.Player.State == SimulationPlayer.States.InServicePoint)
        {
            if (target.Get<InteractableObject>() is (PaymentEntry or DeliveryItemOnPayment) and { ConditionForFrame: true })
                presentation.PointWorld(target);
        }
        else if (IsAtHand(target))
        {
            if (directTap)
                presentation.PointWorld(target);
            else
                presentation.PointUI(The.Hud.interact);
        }
        if (!dim)
            presentation.HideShade();
    }

    /// <summary>
    /// True if the player aims at something usable, or if a car near them isn't served yet. The view then waits before it turns. Always
    /// false on the first day and while the player places furniture, because these steps need the turn at once.
    /// </summary>
    static bool IsPlayerBusy => !The.Lessons.HasUnfinishedTutorial && The.Player.IsFree && (IsAimingAtJob
        || ActiveSet<Waiting>.First(static each => each is WaitingCar { Job: not null, IsLeftToStaff: false }
            && Geometry.FlatDistance(each.Node.WorldPosition, The.Player.Feet) < ServingDistance) != null);

    // Players who have just taken a tool still look at its place, but now they need to see what the tool is for.
    static bool IsAimingAtJob => The.Player.rayController.interactableObjectLooking
        is not (null or HandTool { IsCarried: true } or GasPompFuelPlace or EvCharger { plug.IsCarried: true });

    /// <summary>True if the player looks at this thing and can use it now.</summary>
    public bool IsAtHand(Node target) => The.Player.IsFree && !Focus.IsRunning && IsLookedAt(target);

    static bool IsLookedAt(Node target) =>
        The.Player.rayController.interactableObjectLooking is { ConditionForFrame: true } seen
        && (seen.Node.IsPartOf(target) || target.IsPartOf(seen.Node) && target.Get<PriceSettingEntry>() == null);

    /// <summary>
    /// True if the pointer would cover the card of a box or the hint to hold the button. The hint disappears while the player holds the
    /// button, but the pointer doesn't come back for this moment.
    /// </summary>
    bool CoversHint => The.Station.boxInformationUI.Active || !hasPointer && The.InteractButton.IsHeld
        || The.Player.rayController.interactableObjectLooking is { HoldHint: not "" };

    /// <summary>True if the view has already turned to this thing.</summary>
    public bool HasFocused(Node target) => focusedTarget && target == lastWorldTarget;

    /// <summary>Shows only the pointer, for example while the player waits for something.</summary>
    public void Point(Node target) => Goal = target;

    /// <summary>Returns a node at this position for the pointer. It is always the same node, so each call moves it.</summary>
    public Node Marker(Vector3 place)
    {
        marker ??= Node.Add(new Node("Lesson target"));
        marker.WorldPosition = place;
        return marker;
    }

    /// <summary>Asks the player to put away the tool or the box in their hands. Returns false if their hands are free.</summary>
    public bool FreeHands(bool keepsBox = false)
    {
        if (HandTool.Carried is { } tool)
            UI(The.Station.pumpButtons.putBackPumpBtn, "FREE YOUR HANDS", tool.PutBackFirst);
        else if (The.Player.BoxInHand != null && !keepsBox)
            UI(The.Station.boxButtons.throwButton, "FREE YOUR HANDS", "Put down your box first.");
        else
            return false;
        return true;
    }

    /// <summary>
    /// Asks the player to close the tablet, unless they have to order fuel or goods first. Returns false if it is closed.
    /// </summary>
    public bool CloseTablet(string title = "CLOSE THE TABLET", string body = "Close the tablet first. Your next step is at your station.")
    {
        if (The.Orders.orderComputerUI is not { isOpen: true } tablet)
            return false;
        if (!HasToOrder)
            UI(tablet.OnboardingCloseButton, title, body);
        return true;
    }

    static bool HasToOrder => !FirstDay.Active
        && (The.Fuel is { IsHaveFuel: false, fuelCapacity: > 0 } && The.Fuel.truck.IsTruckAvailableForOrder()
            || The.Shops.station.NeedsOrder);

    /// <summary>Fills the gap in a text. The last result is cached, because lessons call this in every frame.</summary>
    public string Fill(string pattern, string gap)
    {
        if (filled.Pattern != pattern || filled.Gap != gap)
            filled = (pattern, gap, string.Format(pattern, gap));
        return filled.Text;
    }

    public string Fill(string pattern, double dollars)
    {
        if (filled.Pattern == pattern && filledAmount == dollars)
            return filled.Text;
        filledAmount = dollars;
        return Fill(pattern, StationCurrencyFormatter.Full(dollars));
    }

    public void HideGuidance()
    {
        Goal = null;
        presentation.Clear();
    }

    /// <summary>Lets the view turn to the next target, even if it is the same one again.</summary>
    public void ResetWorldFocus()
    {
        if (focusedTarget)
            Focus.Cancel();
        (lastWorldTarget, focusedTarget) = (null, false);
    }

    protected override void LateUpdate()
    {
        pointerPlace ??= Node.Add(new Node("Pointer"));
        var goal = Goal.Alive() is { } thing && IsLookedAt(thing) && CoversHint ? null : Goal.Alive();
        if (goal != null)
        {
            var aim = TutorialCameraFocus.AimAt(signpost.Towards(goal));
            pointerPlace.WorldPosition = aim + Vector3.UnitY * (PointerLift + LiftPerMetre * Vector3.Distance(aim, App.Look.Camera.Place));
        }
        if (hasPointer != (goal != null))
            The.Hud.itemPointer.SetItemTransformForTutorials(goal == null ? null : pointerPlace, hideDistance: 0);
        hasPointer = goal != null;
    }
}

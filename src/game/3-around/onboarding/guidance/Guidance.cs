using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// What steps and lessons show the way with. Whatever is said here holds for one frame, so a lesson says in every frame what is due,
/// and never has to tidy up.
/// </summary>
public sealed class Guidance(StationOnboardingPresentation presentation, TutorialCameraFocus focus, Signpost signpost) : Component
{
    const float PointerLift = 0.3f, LiftAMetre = 0.06f; // from afar, too, it hides nothing
    const double TurnsBackAfter = 3;

    Node? lastWorldTarget, pointerPlace, marker;
    (Node? Target, double At) left; // the one before the last
    SimulationPlayer.States lastWorldState;
    bool focusedTarget, hasPointer;
    (string Pattern, string Gap, string Text) filled = ("", "", "");
    double filledAmount;

    public StationOnboardingPresentation Presentation => presentation;
    public TutorialCameraFocus Focus => focus;
    /// <summary>What the pointer leads to, round the corner or through a door if need be; null while it rests.</summary>
    public Node? Goal { get; private set; }

    /// <summary>The helper speaks, and nothing is pointed at.</summary>
    public void Guide(string title, string body) => presentation.helper.Say(title, body);

    /// <summary>The hand points at a button, as long as that can be seen.</summary>
    public void UI(Element? target, string title, string body)
    {
        Guide(title, body);
        presentation.PointUI(target);
    }

    /// <summary>For a button that may as well be left alone: nothing is darkened around it.</summary>
    public void WaitingUI(Element? target, string title, string body)
    {
        UI(target, title, body);
        presentation.HideShade();
    }

    /// <summary>
    /// The pointer leads to a thing, and the view turns to it once. When the player has it before him, the hand shows what to press.
    /// At a counter, where he has a cursor, the hand points at the thing.
    /// </summary>
    /// <param name="directTap">The hand points at the thing instead of the button, anywhere.</param>
    /// <param name="guidanceTarget">Where pointer and view go, if not to the thing itself.</param>
    public void World(Node? target, string title, string body, bool directTap = false, bool allowPlacementFocus = false,
        Node? guidanceTarget = null, bool dim = true)
    {
        Guide(title, body);
        if (target == null)
            return;
        if (target != lastWorldTarget || The.Player.State != lastWorldState)
        {
            // At a door, two targets take turns with each of his steps: turned every time, he could never walk away.
            focusedTarget = The.Player.State == lastWorldState && target == left.Target && App.Real.Now < left.At + TurnsBackAfter;
            left = (lastWorldTarget, App.Real.Now);
            lastWorldTarget = target;
            lastWorldState = The.Player.State;
        }

        if (The.Player.IsFree || allowPlacementFocus && The.Player.State == SimulationPlayer.States.InObjectPlacement)
        {
            Point(guidanceTarget ?? target);
            if (!focusedTarget)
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

    /// <summary>The player looks at it, and one press would use it.</summary>
    public bool IsAtHand(Node target) => The.Player.IsFree && !Focus.IsRunning && IsLookedAt(target);

    static bool IsLookedAt(Node target) =>
        The.Player.rayController.interactableObjectLooking is { ConditionForFrame: true } seen
        && (seen.Node.IsPartOf(target) || target.IsPartOf(seen.Node) && target.Get<PriceSettingEntry>() == null);

    /// <summary>The view has been turned to it.</summary>
    public bool HasFocused(Node target) => focusedTarget && target == lastWorldTarget;

    /// <summary>Only the pointer, for something that is waited for.</summary>
    public void Point(Node target) => Goal = target;

    /// <summary>Something to point at where there is only a place. There is one of it.</summary>
    public Node Marker(Vector3 place)
    {
        marker ??= Node.Add(new Node("Lesson target"));
        marker.WorldPosition = place;
        return marker;
    }

    /// <summary>Before whatever takes two hands: shows how to put away what the player carries. False when they are free.</summary>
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

    /// <summary>When the next thing to do is outside the tablet, unless he has to order first. False when the tablet is away.</summary>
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

    /// <summary>A text with its gap filled, made only when it differs from the last one.</summary>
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

    /// <summary>The view will turn to the next target, even if that is the last one again.</summary>
    public void ResetWorldFocus()
    {
        if (focusedTarget)
            Focus.Cancel();
        (lastWorldTarget, focusedTarget) = (null, false);
    }

    protected override void LateUpdate()
    {
        pointerPlace ??= Node.Add(new Node("Pointer"));
        // The card over the box he looks at stands in the pointer's place.
        var goal = The.Station.boxInformationUI.Active && Goal.Alive() is { } thing && IsLookedAt(thing) ? null : Goal.Alive();
        if (goal != null)
        {
            var aim = TutorialCameraFocus.AimAt(signpost.Towards(goal));
            pointerPlace.WorldPosition = aim + Vector3.UnitY * (PointerLift + LiftAMetre * Vector3.Distance(aim, App.Look.Camera.Place));
        }
        if (hasPointer != (goal != null))
            The.Hud.itemPointer.SetItemTransformForTutorials(goal == null ? null : pointerPlace, hideDistance: 0);
        hasPointer = goal != null;
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The owner comes out of his casino, walks to the player and waits until they have time for him. Each meeting needs a new instance.
/// </summary>
sealed class CasinoIntroMeeting(CasinoIntroStage stage, CasinoMeetingPlace meetingPlace)
{
    const double ArrivalPatience = 15, RouteCheckInterval = 0.8;
    const double SettleTime = 0.5; // seconds, so that players who put something down don't lose their controls at once
    const float RerouteDistance = 1.5f, PointerHeight = 3.2f;

    readonly bool startedInside = PlayerVisit.IsInside;
    Vector3? destination; // null after something has blocked the way there
    Vector3 playerAtLastRoute;
    double nextRouteCheck;
    string walkHint = "";

    /// <summary>Ends when the owner stands in front of the player and the player's controls are captured.</summary>
    public IEnumerator<Wait> MeetHost()
    {
        yield return Wait.For(BringOutHost());
        stage.PointAt(stage.Host!.Node.Add(new Node("Pointer") { Position = new(0, PointerHeight, 0) }), question: true);
        SetOut();
        yield return Wait.For(FollowPlayer());
        stage.Controls.CaptureControls();
        stage.StopHostMovement();
        stage.HideGuidance();
    }

    /// <summary>Waits until there is room for the owner in front of his door.</summary>
    IEnumerator<Wait> BringOutHost()
    {
        var (door, deadline) = (CasinoIntroRoute.NearDoor, stage.Clock.Now + ArrivalPatience);
        Vector3? spot;
        while ((spot = CasinoIntroRoute.TryDoorstep(door.Alive())) == null)
        {
            var atCheckout = CasinoIntroControls.PlayerIsAtCheckout;
            if (atCheckout)
                deadline = stage.Clock.Now + ArrivalPatience;
            if (stage.Clock.Now > deadline)
                yield return stage.Defer("arrival_unavailable");
            stage.View.ShowHint(atCheckout ? CasinoIntroLines.WaitsForTheCheckout : CasinoIntroLines.WaitsAtHisDoor);
            yield return Wait.Seconds(CasinoIntroStage.Patience);
        }
        stage.BringHost(spot.Value);
    }

    void SetOut()
    {
        (destination, playerAtLastRoute) = (stage.Host!.Node.WorldPosition, The.Player.Feet);
        walkHint = TryWalkToPlayer() ? CasinoIntroLines.LeavesTheCasino : CasinoIntroLines.WaitsAtTheMarker;
        nextRouteCheck = stage.Clock.Now + RouteCheckInterval;
    }

    /// <summary>Ends when the owner has reached the player and the player is free.</summary>
    IEnumerator<Wait> FollowPlayer()
    {
        for (double? freeSince = null; ;)
        {
            if (stage.Host == null)
                yield return stage.Defer("owner_unloaded");
            if (PlayerVisit.IsTravelling || PlayerVisit.IsInside != startedInside)
                yield return stage.Defer("left_meeting");

            var together = meetingPlace.AreTogether(stage.Host!, The.Player.Feet);
            freeSince = CasinoIntroControls.ReadyForStory ? freeSince ?? stage.Clock.Now : null;
            if (together && stage.Clock.Now >= freeSince + SettleTime)
                yield break;

            UpdateRoute(together);
            stage.View.ShowHint(ChooseHint(together));
            yield return Wait.Frame;
        }
    }

    void UpdateRoute(bool together)
    {
        var now = stage.Clock.Now;
        if (stage.RecoverBlockedHost())
            (destination, walkHint, nextRouteCheck) = (null, CasinoIntroLines.IsBlocked, now + RouteCheckInterval);
        if (now < nextRouteCheck)
            return;
        nextRouteCheck = now + RouteCheckInterval;
        if (!NeedsNewRoute(together))
            return;
        if (TryWalkToPlayer())
            walkHint = CasinoIntroLines.ComesOver;
        else if (!stage.Host!.IsMovingToDestination)
            walkHint = CasinoIntroLines.WaitsAtTheMarker;
    }

    bool NeedsNewRoute(bool together) =>
        destination is not { } goal
        || !together && !stage.Host!.IsMovingToDestination
        || !meetingPlace.HasMeetingAccess(goal, The.Player.Feet, stage.Host!)
        || Geometry.FlatDistance(The.Player.Feet, playerAtLastRoute) > RerouteDistance;

    bool TryWalkToPlayer()
    {
        if (meetingPlace.FindMeetingPoint(stage.Host!, The.Player.Feet) is not { } point)
            return false;
        stage.StopHostMovement();
        (destination, playerAtLastRoute) = (point, The.Player.Feet);
        stage.MoveHost(stage.Host!.Approach(point));
        return true;
    }

    /// <summary>Says what the owner is doing, or what keeps the player from talking to him.</summary>
    string ChooseHint(bool together) =>
        CasinoIntroControls.PlayerIsAtCheckout ? CasinoIntroLines.WaitsForTheCheckout
        : !together || The.Player.FreeHandsHint is not { } hint ? walkHint
        : The.Player.BoxInHand != null ? CasinoIntroLines.WaitsForTheBox
        : hint;
}

/*
 * Brings the owner out at the nearest door and has him follow the player until the story may take
 * over. BringOutHost waits for a free doorstep and spawns him; MeetHost then looks every frame
 * whether the two are together, and every 0.8 seconds whether his route still serves. Its local
 * SetOut picks a meeting point and replaces the walk held in hostMovement. The escort to the
 * casino uses the same walk and the same recovery from a blocked one.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// The owner steps out of his door and walks after the player, until the two stand face to face and the player has time for him.
public sealed partial class CasinoIntroCoordinator
{
    const double ArrivalPatience = 15, RouteCheckInterval = 0.8;
    const double SettlesFor = 0.5; // nobody loses his controls in the moment he puts something down
    const float MovedOn = 1.5f, OverHisHat = 3.2f;

    Routine? hostMovement;

    static Vector3 Feet => The.Player.Feet;
    /// <summary>The entrance, or from inside the exit.</summary>
    static CasinoDoor? NearDoor => CasinoIntroRoute.FindDoor(Place.Current!.Scene, exit: PlayerVisit.IsInside);

    /// <summary>Ends with the controls captured.</summary>
    IEnumerator<Wait> MeetHost()
    {
        // Going through the door in either direction breaks the meeting off, as the owner stands
        // on the side where it began.
        var startedInside = PlayerVisit.IsInside;
        yield return Wait.For(BringOutHost());
        PointAt(Host!.Node.Add(new Node("Pointer") { Position = new(0, OverHisHat, 0) }), question: true);

        var (destination, playerAtLastRoute) = (Host.Node.WorldPosition, Feet);
        var hint = SetOut() ? CasinoIntroLines.LeavesTheCasino : CasinoIntroLines.WaitsAtTheMarker;
        var (nextRouteCheck, retryRoute) = (Clock.Now + RouteCheckInterval, false);
        for (double? readySince = null; ;)
        {
            // Host reads as null once his node is gone, so this is looked at anew each frame.
            if (Host == null)
                yield return Defer("owner_unloaded");
            if (PlayerVisit.IsTravelling || PlayerVisit.IsInside != startedInside)
                yield return Defer("left_meeting");

            var together = meetingPlace.AreTogether(Host!, Feet);
            // The half second starts in the first frame that finds him both ready and together,
            // and only a loss of readiness resets it. Ready and together from 10.0 on, he is taken
            // at 10.5; stepping away in between does not restart it.
            if (!CasinoIntroControls.ReadyForStory)
                readySince = null;
            else if (together && Clock.Now >= (readySince ??= Clock.Now) + SettlesFor)
                break;

            if (RecoverBlockedHost())
            {
                retryRoute = true;
                hint = CasinoIntroLines.IsBlocked;
                // Puts the next try 0.8 seconds off, so that a blocked owner does not search for a
                // way every frame.
                nextRouteCheck = Clock.Now + RouteCheckInterval;
            }
            if (Clock.Now >= nextRouteCheck)
            {
                nextRouteCheck = Clock.Now + RouteCheckInterval;
                // A new route is sought after a failed walk, when he stands idle apart from the
                // player, when his goal no longer gives access to the player, or when the player
                // is more than 1.5 from where he stood at the last route.
                var isStuck = !Host!.IsMovingToDestination && !together;
                if (retryRoute || isStuck || !meetingPlace.HasMeetingAccess(destination, Feet, Host)
                    || Geometry.FlatDistance(Feet, playerAtLastRoute) > MovedOn)
                {
                    if (SetOut())
                        (retryRoute, hint) = (false, CasinoIntroLines.ComesOver);
                    else if (!Host.IsMovingToDestination)
                        hint = CasinoIntroLines.WaitsAtTheMarker;
                }
            }
            view.ShowHint(CasinoIntroControls.PlayerIsAtCheckout ? CasinoIntroLines.WaitsForTheCheckout
                : !together || !The.Player.HoldsItem ? hint
                : The.Player.BoxInHand != null ? CasinoIntroLines.WaitsForTheBox : CasinoIntroLines.WaitsForTheNozzle);
            yield return Wait.Frame;
        }
        controls.CaptureControls();
        StopHostMovement();
        HideGuidance();

        bool SetOut()
        {
            // Without a point nothing changes: a walk under way goes on, and retryRoute stays set
            // for the next check.
            if (meetingPlace.FindMeetingPoint(Host!, Feet) is not { } point)
                return false;
            StopHostMovement();
            (destination, playerAtLastRoute) = (point, Feet);
            hostMovement = Run(Host!.Approach(point));
            return true;
        }
    }

    IEnumerator<Wait> BringOutHost()
    {
        var (door, deadline) = (NearDoor, Clock.Now + ArrivalPatience);
        Vector3? spot;
        while ((spot = CasinoIntroRoute.TryDoorstep(door.Alive())) == null)
        {
            var atCheckout = CasinoIntroControls.PlayerIsAtCheckout;
            // Time at the checkout does not count: the 15 seconds run from the last look that
            // found him there.
            if (atCheckout)
                deadline = Clock.Now + ArrivalPatience;
            if (Clock.Now > deadline)
                yield return Defer("arrival_unavailable");
            view.ShowHint(atCheckout ? CasinoIntroLines.WaitsForTheCheckout : CasinoIntroLines.WaitsAtHisDoor);
            yield return Wait.Seconds(Patience);
        }
        Host = CasinoHostActor.Spawn(spot.Value, (Feet - spot.Value).Yaw(), The.Player.playerCamera);
    }

    /// <summary>True once for each walk that the owner had to give up.</summary>
    bool RecoverBlockedHost()
    {
        if (Host is not { MovementFailed: true })
            return false;
        StopHostMovement();
        return true;
    }

    /// <summary>
    /// Harmless without an owner or a walk, so callers need not check first.
    /// </summary>
    void StopHostMovement()
    {
        Host?.CancelMovement();
        hostMovement?.Stop();
    }
}

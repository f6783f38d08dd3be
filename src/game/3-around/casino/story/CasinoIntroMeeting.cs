using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The owner steps out of his door and walks after the player, until the two stand face to face and the player has time for him.
/// </summary>
sealed class CasinoIntroMeeting(CasinoIntroStage stage, CasinoMeetingPlace meetingPlace)
{
    const double ArrivalPatience = 15, RouteCheckInterval = 0.8;
    const double SettlesFor = 0.5; // players keep their controls in the moment they put something down
    const float MovedOn = 1.5f, OverHisHat = 3.2f;

    /// <summary>Ends with the controls captured.</summary>
    public IEnumerator<Wait> MeetHost()
    {
        var startedInside = PlayerVisit.IsInside;
        yield return Wait.For(BringOutHost());
        stage.PointAt(stage.Host!.Node.Add(new Node("Pointer") { Position = new(0, OverHisHat, 0) }), question: true);

        var (destination, playerAtLastRoute) = (stage.Host.Node.WorldPosition, The.Player.Feet);
        var hint = SetOut() ? CasinoIntroLines.LeavesTheCasino : CasinoIntroLines.WaitsAtTheMarker;
        var (nextRouteCheck, retryRoute) = (stage.Clock.Now + RouteCheckInterval, false);
        for (double? readySince = null; ;)
        {
            if (stage.Host == null)
                yield return stage.Defer("owner_unloaded");
            if (PlayerVisit.IsTravelling || PlayerVisit.IsInside != startedInside)
                yield return stage.Defer("left_meeting");

            var together = meetingPlace.AreTogether(stage.Host!, The.Player.Feet);
            if (!CasinoIntroControls.ReadyForStory)
                readySince = null;
            else if (stage.Clock.Now >= (readySince ??= stage.Clock.Now) + SettlesFor && together)
                break;

            if (stage.RecoverBlockedHost())
            {
                retryRoute = true;
                hint = CasinoIntroLines.IsBlocked;
                nextRouteCheck = stage.Clock.Now + RouteCheckInterval;
            }
            if (stage.Clock.Now >= nextRouteCheck)
            {
                nextRouteCheck = stage.Clock.Now + RouteCheckInterval;
                var isStuck = !stage.Host!.IsMovingToDestination && !together;
                if (retryRoute || isStuck || !meetingPlace.HasMeetingAccess(destination, The.Player.Feet, stage.Host)
                    || Geometry.FlatDistance(The.Player.Feet, playerAtLastRoute) > MovedOn)
                {
                    if (SetOut())
                        (retryRoute, hint) = (false, CasinoIntroLines.ComesOver);
                    else if (!stage.Host.IsMovingToDestination)
                        hint = CasinoIntroLines.WaitsAtTheMarker;
                }
            }
            stage.View.ShowHint(CasinoIntroControls.PlayerIsAtCheckout ? CasinoIntroLines.WaitsForTheCheckout
                : !together || !The.Player.HoldsItem ? hint
                : The.Player.BoxInHand != null ? CasinoIntroLines.WaitsForTheBox : HandTool.Carried?.PutBackFirst ?? HandTool.HandsAreFull);
            yield return Wait.Frame;
        }
        stage.Controls.CaptureControls();
        stage.StopHostMovement();
        stage.HideGuidance();

        bool SetOut()
        {
            if (meetingPlace.FindMeetingPoint(stage.Host!, The.Player.Feet) is not { } point)
                return false;
            stage.StopHostMovement();
            (destination, playerAtLastRoute) = (point, The.Player.Feet);
            stage.MoveHost(stage.Host!.Approach(point));
            return true;
        }
    }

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
}

/*
 * Takes the player in through the casino's door and, after his spins, out again. WalkToCasino
 * turns his view to the way, then repeats Escort and the wait for the journey until he is inside.
 * Escort sends the owner ahead and looks at both of them once a frame, while the trail and arrows
 * of GuideToDoor show the way. GuideCasinoExit does the same without the owner, and saves the
 * story as complete when the visit is over.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// The way in beside the owner, and the way out alone.
public sealed partial class CasinoIntroCoordinator
{
    const int MostFailedWalks = 3;
    const double EscortRetry = 1;
    const float TrailEnds = 0.55f, MarkStands = 1.5f, ArrowHangs = 4.3f; // before the door, and over it

    bool enteringCasino;

    /// <summary>Ends inside, with the curtain open.</summary>
    IEnumerator<Wait> WalkToCasino()
    {
        var entrance = NearDoor;
        if (entrance == null)
            yield return Defer("entrance_unavailable");
        if (CasinoIntroRoute.FirstLeg(entrance!, Feet) is { } way)
            yield return Wait.For(controls.AimAt(The.Player.playerCamera.WorldPosition + way * 8 - Vector3.UnitY * 1.1f));
        controls.RestoreControls(restoreAim: false);

        // From here AllowsDoorInteraction lets him use the entrance although the story is
        // presenting, and the station's clock stays paused although he has his controls back.
        enteringCasino = true;
        Begins("Entrance");
        entrance!.ArmWalkIn();
        while (!PlayerVisit.IsInside) // a casino that fails to open sends him back
        {
            // The last round of the loop hid the owner for the journey, so he has to show again if
            // it ended outside.
            Host?.Node.Active = true;
            GuideToDoor(entrance);
            yield return Wait.For(Escort(entrance));
            Begins("Travel");
            StopHostMovement();
            Host?.Node.Active = false;
            HideGuidance();
            yield return Wait.Until(() => !PlayerVisit.IsTravelling);
        }
        enteringCasino = false;
        Ends("Entrance");
        Ends("Travel");
    }

    /// <summary>Until the player goes in. Where the owner can't get through, the arrows alone lead him.</summary>
    IEnumerator<Wait> Escort(CasinoDoor entrance)
    {
        var (blocked, nextRoute, toDoors) = (0, 0d, false);
        while (!PlayerVisit.IsVisiting)
        {
            var atDoor = CasinoIntroRoute.AtDoor(entrance, Feet);
            if (RecoverBlockedHost())
                (blocked, nextRoute) = (blocked + 1, Clock.Now + EscortRetry);
            // The third failed walk sets this in the same frame. A missing owner sets it too,
            // which is why Host needs no check below.
            toDoors |= atDoor || blocked >= MostFailedWalks || Host is null or { ArrivedAtEscortDestination: true };
            if (!toDoors && !Host!.IsMovingToDestination && Clock.Now >= nextRoute)
            {
                nextRoute = Clock.Now + EscortRetry;
                if (CasinoIntroRoute.TryDoorstep(entrance, Host.Node.WorldPosition) is { } doorstep)
                    hostMovement = Run(Host.LeadTo(doorstep, The.Player.player, entrance));
                else
                    toDoors = true;
            }
            view.ShowHint(atDoor ? CasinoIntroLines.AtTheEntrance : CasinoIntroLines.ToTheEntrance);
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> GuideCasinoExit()
    {
        Begins("Exit");
        CasinoDoor? exitDoor = null;
        // Each time he gets busy the guidance goes and is built anew afterwards; his view is
        // turned just once, when the door is found.
        for (var markerVisible = false; PlayerVisit.IsVisiting;)
        {
            if (!CasinoIntroControls.PlayerIsIdle || The.Player.controller.freeze)
            {
                HideGuidance();
                markerVisible = false;
            }
            else if (exitDoor == null)
            {
                if ((exitDoor = NearDoor) == null)
                    yield return Defer("exit_door_unavailable");
                controls.CaptureControls();
                yield return Wait.For(controls.AimAt(exitDoor!.Bounds.Centre));
                controls.RestoreControls(restoreAim: false);
            }
            else
            {
                if (!markerVisible)
                    GuideToDoor(exitDoor);
                markerVisible = true;
                var atDoor = CasinoIntroRoute.AtDoor(exitDoor, Feet);
                // Who played from afar has never been out of the door's reach, and it would not take him.
                if (atDoor)
                    exitDoor.ArmWalkIn();
                view.ShowHint(atDoor ? CasinoIntroLines.AtTheExit : CasinoIntroLines.ToTheExit);
            }
            yield return Wait.Frame;
        }
        // Saved before the run ends, because Cleanup reads HasCompleted to report whether the
        // story was skipped.
        SaveState(StoryState.Complete);
        Ends("Exit");
        Ends("Complete");
    }

    void GuideToDoor(CasinoDoor door)
    {
        PointAt(door.Node, inCasino: door.IsExit);
        var (player, eye) = (The.Player.player, The.Player.playerCamera);
        // Door's forward, turned to the side where the player stands: with him behind it the dot
        // product is negative, side is flipped, and the trail ends 0.55 before the sill on his
        // side.
        var side = door.Node.Forward * (Vector3.Dot(door.Node.Forward, Feet - door.Sill) < 0 ? -1 : 1);
        var end = door.Sill + side * TrailEnds;
        if (door.IsExit)
            guide.Show(player, eye, end, reach: true);
        else
            guide.Show(player, eye, end, door.Sill + side * MarkStands, door.Bounds.Size.Y + ArrowHangs);
    }
}

using System.Numerics;
using Tollaven.Engine;
using static Tollaven.CasinoIntro;

namespace Tollaven;

/// <summary>The way into the casino beside its owner, and the way out alone.</summary>
sealed class CasinoIntroDoors(CasinoIntroStage stage)
{
    const int MostFailedWalks = 3;
    const double EscortRetry = 1;
    const float TrailEnds = 0.55f, MarkStands = 1.5f, ArrowHangs = 4.3f; // before the door, and over it

    /// <summary>The player is on his way in, beside the owner.</summary>
    public bool IsEntering { get; private set; }

    /// <summary>Ends inside, with the curtain open.</summary>
    public IEnumerator<Wait> WalkIn()
    {
        var entrance = CasinoIntroRoute.NearDoor;
        if (entrance == null)
            yield return stage.Defer("entrance_unavailable");
        if (CasinoIntroRoute.FirstLeg(entrance!, The.Player.Feet) is { } way)
            yield return Wait.For(stage.Controls.AimAt(The.Player.playerCamera.WorldPosition + way * 8 - Vector3.UnitY * 1.1f));
        stage.Controls.RestoreControls(restoreAim: false);

        IsEntering = true;
        try
        {
            Begins("Entrance");
            entrance!.ArmWalkIn();
            while (!PlayerVisit.IsInside) // a casino that fails to open sends him back
            {
                stage.Host?.Node.Active = true;
                GuideToDoor(entrance);
                yield return Wait.For(Escort(entrance));
                Begins("Travel");
                stage.StopHostMovement();
                stage.Host?.Node.Active = false;
                stage.HideGuidance();
                yield return Wait.Until(() => !PlayerVisit.IsTravelling);
            }
        }
        finally
        {
            IsEntering = false;
        }
        Ends("Entrance");
        Ends("Travel");
    }

    /// <summary>Until the player goes in. Where the owner can't get through, the arrows alone lead him.</summary>
    IEnumerator<Wait> Escort(CasinoDoor entrance)
    {
        var blocked = 0;
        var nextRoute = 0d;
        var toDoors = false;
        while (!PlayerVisit.IsVisiting)
        {
            var atDoor = CasinoIntroRoute.AtDoor(entrance, The.Player.Feet);
            if (stage.RecoverBlockedHost())
                (blocked, nextRoute) = (blocked + 1, stage.Clock.Now + EscortRetry);
            toDoors |= atDoor || blocked >= MostFailedWalks || stage.Host is null or { ArrivedAtEscortDestination: true };
            if (!toDoors && !stage.Host!.IsMovingToDestination && stage.Clock.Now >= nextRoute)
            {
                nextRoute = stage.Clock.Now + EscortRetry;
                if (CasinoIntroRoute.TryDoorstep(entrance, stage.Host.Node.WorldPosition) is { } doorstep)
                    stage.MoveHost(stage.Host.LeadTo(doorstep, The.Player.player, entrance));
                else
                    toDoors = true;
            }
            stage.View.ShowHint(atDoor ? CasinoIntroLines.AtTheEntrance : CasinoIntroLines.ToTheEntrance);
            yield return Wait.Frame;
        }
    }

    /// <summary>Ends the story, outside.</summary>
    public IEnumerator<Wait> WalkOut()
    {
        Begins("Exit");
        CasinoDoor? exitDoor = null;
        for (var markerVisible = false; PlayerVisit.IsVisiting;)
        {
            if (!CasinoIntroControls.PlayerIsIdle || The.Player.controller.freeze)
            {
                stage.HideGuidance();
                markerVisible = false;
            }
            else if (exitDoor == null)
            {
                if ((exitDoor = CasinoIntroRoute.NearDoor) == null)
                    yield return stage.Defer("exit_door_unavailable");
                stage.Controls.CaptureControls();
                yield return Wait.For(stage.Controls.AimAt(exitDoor!.Bounds.Centre));
                stage.Controls.RestoreControls(restoreAim: false);
            }
            else
            {
                if (!markerVisible)
                    GuideToDoor(exitDoor);
                markerVisible = true;
                var atDoor = CasinoIntroRoute.AtDoor(exitDoor, The.Player.Feet);
                // Who played from afar has never been out of the door's reach, and it would not take him.
                if (atDoor)
                    exitDoor.ArmWalkIn();
                stage.View.ShowHint(atDoor ? CasinoIntroLines.AtTheExit : CasinoIntroLines.ToTheExit);
            }
            yield return Wait.Frame;
        }
        SaveState(StoryState.Complete);
        Ends("Exit");
        Ends("Complete");
    }

    void GuideToDoor(CasinoDoor door)
    {
        stage.PointAt(door.Node, inCasino: door.IsExit);
        var (player, eye) = (The.Player.player, The.Player.playerCamera);
        var side = door.Node.Forward * (Vector3.Dot(door.Node.Forward, The.Player.Feet - door.Sill) < 0 ? -1 : 1);
        var end = door.Sill + side * TrailEnds;
        if (door.IsExit)
            stage.Trail.Show(player, eye, end, reach: true);
        else
            stage.Trail.Show(player, eye, end, door.Sill + side * MarkStands, door.Bounds.Size.Y + ArrowHangs);
    }
}

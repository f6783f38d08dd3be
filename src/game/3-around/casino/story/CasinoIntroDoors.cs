using System.Numerics;
using Tollaven.Engine;
using static Tollaven.CasinoIntro;

namespace Tollaven;

/// <summary>Leads the player into the casino together with its owner, and later out again alone.</summary>
sealed class CasinoIntroDoors(CasinoIntroStage stage)
{
    const int MostFailedWalks = 3;
    const double EscortRetry = 1;
    const float TrailDistance = 0.55f, MarkDistance = 1.5f; // metres in front of the door
    const float ArrowHeight = 4.3f; // metres above the door

    /// <summary>True while the owner leads the player into the casino.</summary>
    public bool IsEntering { get; private set; }

    /// <summary>Leads the player in. Ends when they are inside and the curtain is open.</summary>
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
            while (!PlayerVisit.IsInside) // if the casino fails to open, the player is sent back and tries again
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

    /// <summary>Runs until the player goes in. If the owner can't get through, only the arrows lead them.</summary>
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

    /// <summary>Shows the player the way out, and completes the story when they are outside.</summary>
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
                // Otherwise, players who have stayed within this door's reach the whole time could not walk out.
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
        var end = door.Sill + side * TrailDistance;
        if (door.IsExit)
            stage.Trail.Show(player, eye, end, reach: true);
        else
            stage.Trail.Show(player, eye, end, door.Sill + side * MarkDistance, door.Bounds.Size.Y + ArrowHeight);
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

// The story of the first visit to the casino: the newcomer puts everything down, answers the owner and follows the arrows.
public sealed partial class Newcomer
{
    static CasinoIntroCoordinator Story => The.Invitation;
    static bool IsInvited => CasinoIntroCoordinator.IsPresenting || Story.View.ShowsBadge;

    void BeTheOwnersGuest()
    {
        if (Story.View.Dialogue.Active)
            visitor.Tap("Space");
        else if (Story.View.ShowsBadge)
            visitor.Tap("C");
        else if (CasinoSeat.Taken?.Get<SlotMachineUI>() is { } machine)
            visitor.Tap(CasinoWelcomeSpins.IsBound(machine.Controller) ? "Space" : "Escape");
        else if (OnboardingModalScope.Top != null || The.Player.playerScript.state == SimulationPlayer.States.InServicePoint)
            visitor.Tap("Escape");
        else if (The.Player.HoldsItem)
            visitor.Tap(The.Player.playerScript.gasPomp != null ? "X" : "Q");
        else if (The.Hud.itemPointer.Target is not { } target)
            return;
        else if (!App.Input.CapturesMouse)
            visitor.Click(App.Size * new Vector2(0.5f, 0.9f));
        else if (target.InParents<SlotMachineInteractable>() is { } cabinet)
            new Gambler(visitor).SitDownAt(cabinet.Node);
        else if (target.Get<CasinoDoor>() != null || Story.View.Hint == CasinoIntroLines.WaitsAtTheMarker)
            WalkOn(target.Get<CasinoDoor>() is { } door ? door.Sill + target.Forward : target.WorldPosition);
    }

    /// <summary>Walks only a few steps, because the casino's door may take the player inside at any moment.</summary>
    void WalkOn(Vector3 goal)
    {
        var from = The.Player.Feet;
        List<Vector3> corners = [];
        Place.Current!.Map.Path(from, goal, SimulationPlayer.TightGait, corners);
        var leg = corners.FirstOrDefault(corner => Geometry.FlatDistance(corner, from) > 0.6f, goal) - from;
        var aside = tries == 0 ? 0 : tries % 4 < 2 ? 80 : -80;
        visitor.Look(leg.Yaw() + aside, 8);
        visitor.Hold("W", MathF.Min(leg.Flat().Length() / FirstPersonController.MoveSpeed + 0.1f * tries, 0.4f));
        tries = Geometry.FlatDistance(from, The.Player.Feet) < 0.15f ? tries + 1 : 0;
    }
}

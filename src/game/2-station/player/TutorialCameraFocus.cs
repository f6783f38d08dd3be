using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Turns the player's view to something they should see. Meanwhile they can still walk.</summary>
public sealed class TutorialCameraFocus : Component
{
    const float rotationDuration = 0.5f;
    const float TooNear = 0.1f;

    Node? target;
    float lift, passed;
    Vector2 from; // yaw, pitch
    SimulationPlayer.States state;

    public bool IsRunning => target != null;
    /// <summary>False if something has interrupted the last turn, for example a window.</summary>
    public bool HasArrived { get; private set; }

    /// <summary>The point to look at when looking at this thing.</summary>
    public static Vector3 AimAt(Node thing) =>
        thing.Get<BoxCollider>() is { } collider ? thing.ToWorld(collider.Centre)
        : thing.SeenBounds() is { IsEmpty: false } seen ? seen.Centre : thing.WorldPosition;

    Vector3 Way => (lift > 0 ? target!.WorldPosition + Vector3.UnitY * lift : AimAt(target!))
        - The.Player.playerCamera.WorldPosition;

    /// <summary>Starts to turn the view. Returns false if the player is busy with something else.</summary>
    /// <param name="lift">Metres above the thing's node to look at. 0 looks at the thing's middle.</param>
    public bool Request(Node thing, float lift = 0, bool allowPlacement = false)
    {
        var (player, now) = (The.Player, The.Player.State);
        if (!thing.IsActive || player.controller.IsHeldStill || UIComponents.HelperSilenced.Any
            || now != SimulationPlayer.States.None && !(allowPlacement && now == SimulationPlayer.States.InObjectPlacement))
            return false;
        target = thing;
        this.lift = lift;
        state = now;
        passed = 0;
        HasArrived = false;
        from = new(player.player.Rotation.Yaw(), player.controller.Pitch);
        player.controller.SetLookInputLocked(true);
        return true;
    }

    public void Cancel()
    {
        if (target != null)
            The.Player.controller.SetLookInputLocked(false);
        target = null;
    }

    protected override void Update()
    {
        if (target == null)
            return;
        if (!target.IsActive || The.Player.controller.IsHeldStill || The.Player.State != state
            || UIComponents.HelperSilenced.Any || Way.Length() < TooNear)
        {
            Cancel();
            return;
        }
        passed += App.Real.Delta;
        var (way, left) = (Way, 1 - MathF.Min(passed / rotationDuration, 1));
        var share = 1 - left * left;
        The.Player.lookZone.ApplyViewRotation(
            Geometry.Turn(from.X + Geometry.AngleTo(from.X, way.Yaw()) * share, Geometry.Lerp(from.Y, way.Pitch(), share)));
        if (left > 0)
            return;
        HasArrived = true;
        Cancel();
    }
}

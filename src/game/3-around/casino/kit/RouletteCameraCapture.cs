using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The camera view of a casino game. It takes over the camera exactly where it is, can fly elsewhere, and returns it without a jump.
/// </summary>
public sealed class RouletteCameraCapture : Node
{
    const int AboveThePlayer = 10;

    /// <summary>A place in the world to look from. The field of view is vertical, in degrees.</summary>
    public readonly record struct Pose(Vector3 Position, Quaternion Rotation, float FieldOfView);

    readonly View view;
    Pose taken;
    Tween? flight;

    public RouletteCameraCapture() : base("Game camera") => view = Add(new View { Priority = AboveThePlayer, On = false });

    public bool IsMoving => flight is { IsDone: false };

    /// <summary>Set this while a screen covers the whole room, so that the room isn't drawn.</summary>
    public bool WorldHidden { set => App.Look.ShowsWorld = !value; }

    public void Begin()
    {
        var camera = App.Look.Camera;
        Clock = App.Real;
        Put(taken = new(camera.Place, camera.Turn, camera.Angle));
        view.On = true;
        camera.Cut();
    }

    /// <summary>Replaces a flight that is still under way.</summary>
    public Tween FlyTo(Pose goal, double seconds)
    {
        var from = new Pose(WorldPosition, WorldRotation, view.Angle);
        return flight = this.Tween("flight", seconds, t => Put(new(
            Vector3.Lerp(from.Position, goal.Position, t),
            Quaternion.Slerp(from.Rotation, goal.Rotation, t),
            Geometry.Lerp(from.FieldOfView, goal.FieldOfView, t)))).Ease(Ease.SineInOut);
    }

    /// <summary>Flies back to where the camera was when the player sat down.</summary>
    public Tween FlyBack(double seconds) => FlyTo(taken, seconds);

    /// <summary>Returns the camera to the player's view. If it isn't back there yet, it blends.</summary>
    public void End()
    {
        flight?.Stop();
        WorldHidden = false;
        view.On = false;
        if (Vector3.Distance(WorldPosition, taken.Position) < 0.01f)
            App.Look.Camera.Cut();
    }

    void Put(Pose pose) => (WorldPosition, WorldRotation, view.Angle) = pose;
}

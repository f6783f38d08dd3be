using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A game's own view. It takes the camera over exactly where it is, flies with it, and hands it back without a jump.</summary>
public sealed class RouletteCameraCapture : Node
{
    const int AboveThePlayer = 10;

    /// <summary>Where an eye is in the world; its field of view is from top to bottom.</summary>
    public readonly record struct Pose(Vector3 Position, Quaternion Rotation, float FieldOfView);

    readonly View view;
    Pose taken;
    Tween? flight;

    public RouletteCameraCapture() : base("Game camera") => view = Add(new View { Priority = AboveThePlayer, On = false });

    public bool IsMoving => flight is { IsDone: false };

    /// <summary>While a screen covers all of it, the room need not be drawn.</summary>
    public bool WorldHidden { set => App.Look.ShowsWorld = !value; }

    public void Begin()
    {
        var camera = App.Look.Camera;
        Clock = App.Real;
        Put(taken = new(camera.Place, camera.Turn, camera.Angle));
        view.On = true;
        camera.Cut();
    }

    /// <summary>A new flight takes the place of the last.</summary>
    public Tween FlyTo(Pose goal, double seconds)
    {
        var from = new Pose(WorldPosition, WorldRotation, view.Angle);
        return flight = this.Tween("flight", seconds, t => Put(new(
            Vector3.Lerp(from.Position, goal.Position, t),
            Quaternion.Slerp(from.Rotation, goal.Rotation, t),
            Geometry.Lerp(from.FieldOfView, goal.FieldOfView, t)))).Ease(Ease.SineInOut);
    }

    /// <summary>Flies to where the player's eyes were.</summary>
    public Tween FlyBack(double seconds) => FlyTo(taken, seconds);

    /// <summary>The camera finds its own way back from wherever this one is.</summary>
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

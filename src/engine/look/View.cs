using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// A place that the camera can look from. It uses the active view with the highest priority. Among equals, the latest one wins.
/// </summary>
public sealed class View : Component
{
    int priority;

    /// <summary>The vertical field of view, in degrees.</summary>
    public float Angle { get; set; } = 50;

    public int Priority
    {
        get => priority;
        set
        {
            priority = value;
            if (IsLive)
                App.Look.Camera.Choose();
        }
    }

    internal Lens Lens => new(Node.WorldPosition, Node.WorldRotation, Angle);

    protected override void Enabled() => App.Look.Camera.Add(this);
    protected override void Disabled() => App.Look.Camera.Remove(this);
}

/// <summary>The position, direction and field of view of a camera.</summary>
readonly record struct Lens(Vector3 Place, Quaternion Turn, float Angle)
{
    // Only what is between these distances can be seen, in metres. If Near were smaller, distant signs would flicker on their walls.
    const float Near = 0.2f;
    const float Far = 600;

    public Lens Mix(Lens other, float share) => other with
    {
        Place = Vector3.Lerp(Place, other.Place, share),
        Turn = Quaternion.Slerp(Turn, other.Turn, share),
        Angle = Geometry.Lerp(Angle, other.Angle, share),
    };

    public Matrix4x4 ToEye =>
        Matrix4x4.CreateTranslation(-Place) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Turn));

    /// <summary>The matrix from the world to the picture. Depth runs from −1 to 1, as OpenGL expects.</summary>
    /// <param name="shape">The picture's width divided by its height.</param>
    public Matrix4x4 ToClip(float shape)
    {
        var tall = 1 / MathF.Tan(Angle / 2 * Geometry.Degrees);
        return ToEye * new Matrix4x4(
            tall / shape, 0, 0, 0,
            0, tall, 0, 0,
            0, 0, (Far + Near) / (Far - Near), 1,
            0, 0, -2 * Far * Near / (Far - Near), 0);
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A place to look from. The camera goes to the live view of the highest priority; among equals the latest wins.</summary>
public sealed class View : Component
{
    int priority;

    /// <summary>How much is seen from top to bottom, in degrees.</summary>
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

/// <summary>Where an eye is, which way it looks and how wide.</summary>
readonly record struct Lens(Vector3 Place, Quaternion Turn, float Angle)
{
    const float Near = 0.2f; // nothing nearer is seen; the smaller it is, the sooner far signs flicker on their walls
    const float Far = 600;

    public Lens Mix(Lens other, float share) => other with
    {
        Place = Vector3.Lerp(Place, other.Place, share),
        Turn = Quaternion.Slerp(Turn, other.Turn, share),
        Angle = Geometry.Lerp(Angle, other.Angle, share),
    };

    public Matrix4x4 ToEye =>
        Matrix4x4.CreateTranslation(-Place) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Turn));

    /// <summary>Depth runs from −1 to 1, as OpenGL wants it.</summary>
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

using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tollaven.Engine;

/// <summary>
/// A solid shape, or a trigger that notices what touches it. Without a <see cref="Body"/> it is scenery: code can move it or switch it
/// off, but nothing can push it.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>The collider's shape in Jitter, the physics library.</summary>
    internal sealed class Form(Collider owner, RigidBodyShape shape, Vector3 offset, Quaternion turn)
        : TransformedShape(shape, offset, JMatrix.CreateFromQuaternion(turn))
    {
        public Collider Owner => owner;
    }

    readonly Action displaced;
    bool trigger, waiting, placed, travelled;
    Vector3 centre, size;
    RigidBody? scenery;

    internal Form? form;
    /// <summary>The body that this collider is part of. Null for scenery and triggers.</summary>
    internal Body? body;
    /// <summary>The body or character that this collider moves with. Triggers ignore colliders with the same carrier.</summary>
    internal Component? carrier;
    /// <summary>The collider's position relative to its body's node.</summary>
    internal Vector3 Offset { get; private set; }
    internal Quaternion Facing { get; private set; }

    internal readonly List<Collider> touching = new(4);
    internal bool willBeChecked;
    /// <summary>True if the collider can move or has moved. Two that have never moved don't notice each other.</summary>
    internal bool Travels => travelled || carrier != null;

    private protected Collider() => displaced = Displace;

    /// <summary>If true, the collider isn't solid. Rays still hit it, so most triggers are there to be aimed at.</summary>
    public bool Trigger
    {
        get => trigger;
        set
        {
            if (trigger == value)
                return;
            trigger = value;
            if (IsLive)
            {
                App.Physics.SeparateAll(this);
                Reshape();
            }
        }
    }

    /// <summary>
    /// If true, a trigger notices what is inside it. The components of its node get TriggerEntered and TriggerLeft, and so do those of
    /// the body or character that carries it.
    /// </summary>
    public bool Notices { get; init; }

    /// <summary>The middle of the shape, relative to the node.</summary>
    public Vector3 Centre
    {
        get => centre;
        set
        {
            centre = value;
            Reshape();
        }
    }

    public string Tag => Node.Tag;

    /// <summary>The smallest box around the collider whose sides are parallel to the axes.</summary>
    public Box Bounds
    {
        get
        {
            if (!IsReady)
                return Box.Empty;
            form!.CalculateBoundingBox(form.RigidBody!.Orientation, form.RigidBody.Position, out var box);
            return new(box.Min, box.Max);
        }
    }

    /// <summary>Returns the collider's nearest point, or the given point if that is inside.</summary>
    public Vector3 Closest(Vector3 point)
    {
        if (!IsReady)
            return point;
        var dot = SupportPrimitives.CreatePoint();
        return form!.Distance(dot, JQuaternion.Identity, point, out _, out var there, out _, out _) ? there : point;
    }

    bool IsReady
    {
        get
        {
            if (IsLive)
                App.Physics.Refresh();
            return form?.RigidBody != null;
        }
    }

    /// <summary>Creates the shape at this scale.</summary>
    private protected abstract RigidBodyShape Shape(Vector3 scale);

    private protected static float Solid(float measure) => MathF.Max(MathF.Abs(measure), 0.001f);

    void Reshape()
    {
        size = default;
        if (IsLive)
            Displace();
    }

    protected override void Enabled()
    {
        placed = !trigger && Node.InOpenScene; // a solid collider that appears in an open scene counts as moved
        travelled = false;
        Node.Displaced += displaced;
        Displace();
    }

    protected override void Disabled()
    {
        Node.Displaced -= displaced;
        App.Physics.SeparateAll(this);
        Leave();
    }

    internal void Displace()
    {
        if (waiting || body != null && App.Physics.CurrentBody == body)
            return;
        waiting = true;
        App.Physics.Displaced(this);
    }

    /// <summary>Moves the shape to its node.</summary>
    internal void Follow()
    {
        waiting = false;
        if (!IsLive)
            return;
        var place = Vector3.Transform(centre, Node.World);
        var turn = Node.WorldRotation;
        var scale = Node.WorldScale;
        var mover = Node.InParents<Body>() is { IsLive: true } found ? found : null;
        carrier = mover ?? (Component?)Node.InParents<Character>();
        if (mover != null && !trigger)
            Join(mover, place, turn, scale);
        else
            Stand(place, turn, scale);
        travelled |= placed;
        placed = true;
        App.Physics.CheckTouches(this);
    }

    // Turning a node changes the last digits of its world scale. That is no reason for a new shape.
    bool IsAsLarge(Vector3 scale) => size != default && Vector3.DistanceSquared(scale, size) < 1e-8f;

    void Join(Body home, Vector3 place, Quaternion turn, Vector3 scale)
    {
        var back = Quaternion.Inverse(home.Node.WorldRotation);
        var at = Vector3.Transform(place - home.Node.WorldPosition, back);
        var facing = back * turn;
        if (home == body && IsAsLarge(scale)
            && Vector3.DistanceSquared(at, Offset) < 1e-6f && MathF.Abs(Quaternion.Dot(facing, Facing)) > 0.99999f)
            return;
        Leave();
        body = home;
        size = scale;
        Offset = at;
        Facing = facing;
        home.Take(this);
    }

    void Stand(Vector3 place, Quaternion turn, Vector3 scale)
    {
        if (scenery == null || !IsAsLarge(scale))
        {
            Leave();
            size = scale;
            scenery = App.Physics.Place(place, turn);
            scenery.AddShape(Make(default), MassInertiaUpdateMode.Preserve);
            scenery.MotionType = MotionType.Static;
            return;
        }
        if (scenery.Position == (JVector)place && (Quaternion)scenery.Orientation == turn)
            return;
        // Each of the properties Orientation and Position makes Jitter update its tree. Once is enough, so the rotation is set directly.
        scenery.Data.Orientation = turn;
        scenery.Position = place;
    }

    /// <summary>Creates the shape for a body with this centre of mass.</summary>
    internal Form Make(Vector3 middle) => form = body == null
        ? new(this, Shape(size), default, Quaternion.Identity)
        : new(this, Shape(size), Offset - middle, Facing);

    void Leave()
    {
        body?.Drop(this);
        if (scenery != null)
            App.Physics.Remove(scenery);
        body = null;
        scenery = null;
        form = null;
    }
}

public sealed class BoxCollider(Vector3 size) : Collider
{
    public Vector3 Size => size;

    private protected override RigidBodyShape Shape(Vector3 scale) =>
        new BoxShape(Solid(size.X * scale.X), Solid(size.Y * scale.Y), Solid(size.Z * scale.Z));
}

public sealed class SphereCollider(float radius) : Collider
{
    private protected override RigidBodyShape Shape(Vector3 scale)
    {
        scale = Vector3.Abs(scale);
        return new SphereShape(Solid(radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))));
    }
}

/// <summary>An upright capsule. Its height includes the round ends.</summary>
public class CapsuleCollider(float radius, float height) : Collider
{
    public float Radius => radius;
    public float Height => height;

    private protected override RigidBodyShape Shape(Vector3 scale)
    {
        var across = Solid(radius * MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Z)));
        return new CapsuleShape(across, Solid(MathF.Abs(height * scale.Y) - 2 * across));
    }
}

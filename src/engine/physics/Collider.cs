using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tollaven.Engine;

/// <summary>What is solid, or notices being touched. Without a Body it is scenery, which may still be moved and switched.</summary>
public abstract class Collider : Component
{
    /// <summary>What Jitter holds of a collider.</summary>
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
    /// <summary>The body whose forces carry this collider along.</summary>
    internal Body? body;
    /// <summary>What takes it around: things that share one don't notice each other.</summary>
    internal Component? carrier;
    /// <summary>Where it sits in its body.</summary>
    internal Vector3 Offset { get; private set; }
    internal Quaternion Facing { get; private set; }

    internal readonly List<Collider> touching = new(4);
    internal bool stirred;
    /// <summary>It moved at least once, so it isn't part of the furniture.</summary>
    internal bool Travels => travelled || carrier != null;

    private protected Collider() => displaced = Displace;

    /// <summary>Not solid; its node's components are told who enters and leaves.</summary>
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
                App.Physics.PartAll(this);
                Reshape();
            }
        }
    }

    /// <summary>Where the middle of the shape lies, in the node's own measures.</summary>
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

    /// <summary>The box along the axes that holds it.</summary>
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

    /// <summary>The point of it that is nearest; the point itself when that lies inside.</summary>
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

    /// <summary>The shape at this scale.</summary>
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
        placed = !trigger && Node.InOpenScene; // a thing that comes later counts as moving
        travelled = false;
        Node.Displaced += displaced;
        Displace();
    }

    protected override void Disabled()
    {
        Node.Displaced -= displaced;
        App.Physics.PartAll(this);
        Leave();
    }

    internal void Displace()
    {
        if (waiting || body != null && App.Physics.Drawn == body)
            return;
        waiting = true;
        App.Physics.Displaced(this);
    }

    /// <summary>Brings the shape to where its node is now.</summary>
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
        App.Physics.Stir(this);
    }

    // Whatever turns changes its scale in the last digit, and that is no reason for a new shape.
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
        // Each of the two properties would sort it into Jitter's tree anew, and once is enough.
        scenery.Data.Orientation = turn;
        scenery.Position = place;
    }

    /// <summary>The shape anew, for a body whose middle is here.</summary>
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

/// <summary>Upright; the height counts from end to end.</summary>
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

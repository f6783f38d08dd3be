using System.Numerics;
using Jitter2.Dynamics;

namespace Tollaven.Engine;

/// <summary>Lets its node fall and be pushed, together with the colliders below it.</summary>
public sealed class Body : Component
{
    readonly List<Collider> parts = [];
    readonly Action displaced;
    RigidBody? rigid;
    Vector3 velocity, spin;
    Vector3 middle; // centre of mass, relative to the node
    Vector3 place, placeBefore;
    Quaternion turn, turnBefore;
    bool waiting, changed, frozen, isInPlace;

    public Body() => displaced = Displace;

    public float Friction { get; init; } = 0.5f;

    public Vector3 Velocity
    {
        get => Moving?.Velocity ?? velocity;
        set
        {
            velocity = value;
            if (Moving is not { } moving)
                return;
            moving.Velocity = value;
            moving.SetActivationState(true);
        }
    }

    public bool IsResting => Moving is not { IsActive: true };

    RigidBody? Moving
    {
        get
        {
            if (IsLive)
                App.Physics.Refresh();
            return frozen ? null : rigid;
        }
    }

    protected override void Enabled()
    {
        Node.Displaced += displaced;
        Rejoin();
    }

    protected override void Disabled()
    {
        Node.Displaced -= displaced;
        End();
        Rejoin();
    }

    // Makes each collider check again whether it belongs to this body or is scenery.
    void Rejoin()
    {
        foreach (var collider in Node.InChildren<Collider>())
        {
            if (collider.IsLive)
                collider.Displace();
        }
    }

    void Displace()
    {
        if (waiting || App.Physics.CurrentBody == this)
            return;
        waiting = true;
        App.Physics.Displaced(this);
    }

    internal void Take(Collider part)
    {
        parts.Add(part);
        changed = true;
        Displace();
    }

    internal void Drop(Collider part)
    {
        parts.Remove(part);
        if (rigid == null)
            return;
        if (part.form?.RigidBody == rigid)
            rigid.RemoveShape(part.form, MassInertiaUpdateMode.Preserve);
        changed = true;
        if (parts.Count == 0)
            End();
        else
            Displace();
    }

    /// <summary>Moves the rigid body to its node, after other code has moved the node.</summary>
    internal void Follow()
    {
        waiting = false;
        if (!IsLive || parts.Count == 0)
            return;
        if (changed)
            Build();
        turn = turnBefore = Node.WorldRotation;
        place = placeBefore = Node.WorldPosition + Vector3.Transform(middle, turn);
        rigid!.Position = place;
        rigid.Orientation = turn;
        rigid.SetActivationState(true);
        isInPlace = true;
    }

    void Build()
    {
        changed = false;
        if (rigid == null)
        {
            rigid = App.Physics.Place(Node.WorldPosition, Node.WorldRotation);
            rigid.Friction = Friction;
            App.Physics.Bodies.Add(this);
        }
        rigid.ClearShapes(MassInertiaUpdateMode.Preserve);
        middle = default;
        foreach (var part in parts)
            middle += part.Offset / parts.Count;
        foreach (var part in parts)
            rigid.AddShape(part.Make(middle), MassInertiaUpdateMode.Preserve);
        rigid.SetMassInertia(1); // all bodies have the same mass
        if (!frozen)
            (rigid.Velocity, rigid.AngularVelocity) = (velocity, spin);
    }

    void End()
    {
        if (rigid == null)
            return;
        App.Physics.Remove(rigid);
        App.Physics.Bodies.Remove(this);
        rigid = null;
        frozen = false;
        changed = true;
    }

    // steps

    internal float Speed => frozen || rigid == null ? 0 : rigid.Velocity.Length();

    /// <summary>Stops the body while its clock is paused. Afterwards, it continues with the same speed.</summary>
    internal void Freeze(bool still)
    {
        if (frozen == still || rigid == null)
            return;
        if (still)
            (velocity, spin) = (rigid.Velocity, rigid.AngularVelocity);
        frozen = still;
        rigid.MotionType = still ? MotionType.Static : MotionType.Dynamic;
        if (!still)
            (rigid.Velocity, rigid.AngularVelocity) = (velocity, spin);
    }

    internal void Stepped()
    {
        if (frozen || rigid is not { } moving || !moving.IsActive && place == placeBefore && turn == turnBefore)
            return;
        (placeBefore, turnBefore) = (place, turn);
        (place, turn) = (moving.Position, moving.Orientation);
        isInPlace = false;
        foreach (var part in parts)
            App.Physics.CheckTouches(part);
    }

    /// <summary>Places the node between the positions of the last two steps, so that it moves smoothly at any frame rate.</summary>
    internal void Interpolate(float share)
    {
        if (isInPlace || frozen)
            return;
        isInPlace = place == placeBefore && turn == turnBefore;
        var facing = Quaternion.Slerp(turnBefore, turn, share);
        Node.WorldRotation = facing;
        Node.WorldPosition = Vector3.Lerp(placeBefore, place, share) - Vector3.Transform(middle, facing);
        // Node.Displaced isn't raised again until World is read. So read it now, or the next move would go unnoticed.
        _ = Node.World;
        foreach (var part in parts)
            _ = part.Node.World;
    }
}

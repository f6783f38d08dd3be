using System.Numerics;
using Jitter2.Collision;

namespace Tollaven.Engine;

/// <summary>A capsule that walks. It slides along obstacles, climbs steps and pushes nothing. Its node is at the feet.</summary>
public sealed class Character : CapsuleCollider
{
    public const float Step = 0.35f; // height of the highest step that it climbs

    const float Skin = 0.01f;
    const float Foot = 0.1f; // radius of the ball that looks for the floor; wide enough for the gaps between two floors
    const int Tries = 6; // enough for a corner of three walls

    public Character(float radius, float height) : base(radius, height) => Centre = new(0, height / 2, 0);

    /// <summary>How fast the last call of Move really moved it, in metres per second.</summary>
    public Vector3 Velocity { get; private set; }
    public bool OnGround { get; private set; }

    /// <summary>Walks and falls by this distance, or until something is in the way.</summary>
    public void Move(Vector3 by)
    {
        var start = Node.WorldPosition;
        var feet = start;
        var flat = by.Flat();
        // The steps are short enough that it can't jump over a thin wall.
        var steps = Math.Max(1, (int)MathF.Ceiling(flat.Length() / (Radius / 2)));
        for (var i = 0; i < steps; i++)
        {
            var next = feet + flat / steps;
            // A character never moves to where it doesn't fit. But if it is stuck already, it may move if that makes it no tighter.
            if (Squeeze(ref next) is > 0 and var missingThere)
            {
                var missingHere = Squeeze(ref feet);
                if (missingHere == 0 || missingThere > missingHere + Skin / 5)
                    next = feet;
            }
            feet = next;
            Stand(ref feet, by.Y / steps);
        }
        Node.WorldPosition = feet;
        Velocity = Clock.Delta > 0 ? (feet - start) / Clock.Delta : default;
    }

    /// <summary>Teleports the character.</summary>
    public void PlaceAt(Vector3 feet, float? yaw = null)
    {
        Node.WorldPosition = feet;
        if (yaw is { } heading)
            Node.WorldRotation = Geometry.Turn(heading);
        Velocity = default;
    }

    /// <summary>Moves the feet sideways until nothing overlaps the capsule. Returns by how much it still does, or 0.</summary>
    float Squeeze(ref Vector3 feet)
    {
        var radius = Radius * Node.WorldScale.X;
        // The character can step onto anything lower, so that isn't in the way.
        var (low, high) = (feet.Y + Step, feet.Y + Height * Node.WorldScale.Y);
        var core = Physics.Upright(new(0, low + Skin, 0), new(0, high - Skin, 0), Skin);
        var room = new Box(new(feet.X - 2 * radius, low, feet.Z - 2 * radius), new(feet.X + 2 * radius, high, feet.Z + 2 * radius));
        var near = App.Physics.Around(room);
        var deepest = 0f;
        for (var i = 0; i < Tries; i++)
        {
            deepest = 0;
            var way = Vector3.Zero;
            foreach (var form in near)
            {
                if (!IsSolid(form.Owner))
                    continue;
                var rigid = form.RigidBody!;
                var middle = feet.Flat((low + high) / 2);
                if (NarrowPhase.Distance(core, form, Quaternion.Identity, rigid.Orientation, middle, rigid.Position,
                    out var here, out var there, out _, out var gap))
                {
                    if (there.Y < low + 0.001f || there.Y > high - 0.001f || gap + Skin >= radius)
                        continue;
                    var away = ((Vector3)(here - there)).Flat();
                    if (away.Length() < 1e-5f)
                        continue;
                    Deeper(radius - Skin - gap, Vector3.Normalize(away));
                }
                else
                {
                    // Even the middle of the capsule is inside the obstacle. Take the shortest way out.
                    NarrowPhase.MprEpa(core, form, Quaternion.Identity, rigid.Orientation, middle, rigid.Position,
                        out _, out _, out var normal, out var depth);
                    var away = -((Vector3)normal).Flat();
                    if (away.Length() < 0.1f)
                        away = (middle - (Vector3)rigid.Position).Flat();
                    Deeper(depth + radius, away.Length() < 1e-5f ? Vector3.UnitZ : Vector3.Normalize(away));
                }
            }
            if (deepest < 0.0005f)
                return 0;
            feet += way * deepest;

            void Deeper(float depth, Vector3 away)
            {
                if (depth > deepest)
                    (deepest, way) = (depth, away);
            }
        }
        return deepest;
    }

    /// <summary>Puts the feet on the floor if it is at most a step higher or lower. Otherwise, the character falls.</summary>
    void Stand(ref Vector3 feet, float fall)
    {
        var from = feet + new Vector3(0, Step + Foot, 0);
        var reach = Step + MathF.Max(OnGround ? Step : 0, -fall);
        OnGround = App.Physics.Sweep(from, from, Foot, -Vector3.UnitY, reach, out var floor, Stoppers, except: Node) && fall <= 0;
        feet.Y += OnGround ? Step - floor.Distance : fall;
    }

    int Stoppers => App.Physics.StoppersOf(Node.Layer);

    bool IsSolid(Collider other) => !other.Trigger && (Stoppers >> other.Node.Layer & 1) != 0 && !other.Node.IsPartOf(Node);
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// Directions and angles. X points east, y up and z north. Angles are in degrees: yaw 0 looks north and 90 east,
/// and a positive pitch looks down.
/// </summary>
public static class Geometry
{
    public const float Degrees = MathF.PI / 180;

    public static Quaternion Turn(float yaw, float pitch = 0, float roll = 0) =>
        Quaternion.CreateFromYawPitchRoll(yaw * Degrees, pitch * Degrees, roll * Degrees);

    public static Vector3 Forward(this Quaternion turn) => Vector3.Transform(Vector3.UnitZ, turn);
    public static Vector3 Right(this Quaternion turn) => Vector3.Transform(Vector3.UnitX, turn);
    public static Vector3 Up(this Quaternion turn) => Vector3.Transform(Vector3.UnitY, turn);

    public static float Yaw(this Vector3 direction) => MathF.Atan2(direction.X, direction.Z) / Degrees;
    public static float Yaw(this Quaternion turn) => turn.Forward().Yaw();

    public static float Pitch(this Vector3 direction) => -MathF.Atan2(direction.Y, direction.Flat().Length()) / Degrees;

    /// <summary>The rotation that looks along a direction without tilting sideways.</summary>
    public static Quaternion Facing(Vector3 direction)
    {
        var flat = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        return flat < 1e-6f && MathF.Abs(direction.Y) < 1e-6f
            ? Quaternion.Identity
            : Turn(flat < 1e-6f ? 0 : direction.Yaw(), -MathF.Atan2(direction.Y, flat) / Degrees);
    }

    /// <summary>The shortest turn from one heading to another, from −180 to 180.</summary>
    public static float AngleTo(float from, float to)
    {
        var way = (to - from) % 360;
        return way > 180 ? way - 360 : way < -180 ? way + 360 : way;
    }

    public static Vector3 Flat(this Vector3 point, float height = 0) => new(point.X, height, point.Z);
    public static float FlatDistance(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    public static float Lerp(float from, float to, float share) => from + (to - from) * share;

    /// <summary>Eases a share between 0 and 1 in and out.</summary>
    public static float Smooth(float share) => share * share * (3 - 2 * share);

    /// <summary>The share of the remaining distance to cover in this frame. Makes approaches independent of the frame rate.</summary>
    /// <param name="pace">Per second. At 1, about two thirds of the distance are covered in a second.</param>
    public static float CatchUp(float pace, float seconds) => 1 - MathF.Exp(-pace * seconds);

    /// <summary>Moves <paramref name="from"/> towards <paramref name="to"/>, by at most <paramref name="most"/>.</summary>
    public static float Towards(float from, float to, float most) =>
        MathF.Abs(to - from) <= most ? to : from + MathF.Sign(to - from) * most;

    /// <summary>Moves smoothly towards a goal that may move too, without overshooting.</summary>
    /// <param name="speed">The caller keeps this value from frame to frame.</param>
    /// <param name="time">About how many seconds it takes to arrive.</param>
    public static float Follow(float from, float to, ref float speed, float time, float delta)
    {
        if (delta <= 0)
            return from;
        var omega = 2 / MathF.Max(time, 1e-4f);
        var x = omega * delta;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var change = from - to;
        var push = (speed + omega * change) * delta;
        speed = (speed - omega * push) * decay;
        var next = to + (change + push) * decay;
        if (to - from > 0 == next > to)
        {
            speed = 0;
            return to;
        }
        return next;
    }
}

/// <summary>A box whose sides are parallel to the axes.</summary>
public readonly record struct Box(Vector3 Least, Vector3 Most)
{
    public static readonly Box Empty = new(new(float.MaxValue), new(float.MinValue));

    public static Box Around(Vector3 centre, Vector3 size) => new(centre - size / 2, centre + size / 2);

    public Vector3 Centre => (Least + Most) / 2;
    public Vector3 Size => Most - Least;
    public bool IsEmpty => Least.X > Most.X;

    public Box With(Vector3 point) => new(Vector3.Min(Least, point), Vector3.Max(Most, point));
    public Box With(Box other) => new(Vector3.Min(Least, other.Least), Vector3.Max(Most, other.Most));
    public Box Grown(float by) => new(Least - new Vector3(by), Most + new Vector3(by));

    public bool Contains(Vector3 point) =>
        point.X >= Least.X && point.Y >= Least.Y && point.Z >= Least.Z &&
        point.X <= Most.X && point.Y <= Most.Y && point.Z <= Most.Z;

    public bool Overlaps(Box other) =>
        Least.X <= other.Most.X && Most.X >= other.Least.X && Least.Y <= other.Most.Y &&
        Most.Y >= other.Least.Y && Least.Z <= other.Most.Z && Most.Z >= other.Least.Z;

    /// <summary>The distance at which a ray enters the box. 0 if it starts inside, null if it misses.</summary>
    public float? Entry(Ray ray)
    {
        var (one, other) = ((Least - ray.From) / ray.Direction, (Most - ray.From) / ray.Direction);
        var (into, outOf) = (Vector3.Min(one, other), Vector3.Max(one, other));
        var entry = MathF.Max(MathF.Max(into.X, into.Y), MathF.Max(into.Z, 0));
        return entry <= MathF.Min(outOf.X, MathF.Min(outOf.Y, outOf.Z)) ? entry : null;
    }

    /// <summary>The bounds of this box after it was transformed.</summary>
    public Box Transformed(in Matrix4x4 place)
    {
        if (IsEmpty)
            return this;
        var centre = Vector3.Transform(Centre, place);
        var half = Size / 2;
        var reach = new Vector3(
            MathF.Abs(place.M11) * half.X + MathF.Abs(place.M21) * half.Y + MathF.Abs(place.M31) * half.Z,
            MathF.Abs(place.M12) * half.X + MathF.Abs(place.M22) * half.Y + MathF.Abs(place.M32) * half.Z,
            MathF.Abs(place.M13) * half.X + MathF.Abs(place.M23) * half.Y + MathF.Abs(place.M33) * half.Z);
        return new(centre - reach, centre + reach);
    }
}

public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;
}

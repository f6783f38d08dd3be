using System.Numerics;

namespace Tollaven;

/// <summary>The ground that a vehicle covers: a rectangle that is turned like the vehicle.</summary>
public readonly record struct Footprint(Vector2 Middle, Vector2 Way, float Length, float Width)
{
    public static Footprint Of(Vector3 place, Vector3 way, float length, float width) =>
        new(new(place.X, place.Z), Vector2.Normalize(new(way.X, way.Z)), length, width);

    Vector2 Side => new(Way.Y, -Way.X);

    public bool Meets(in Footprint other) =>
        !IsApart(Way, other) && !IsApart(Side, other) && !other.IsApart(other.Way, this) && !other.IsApart(other.Side, this);

    bool IsApart(Vector2 axis, in Footprint other) =>
        MathF.Abs(Vector2.Dot(other.Middle - Middle, axis)) >= Reach(axis) + other.Reach(axis);

    float Reach(Vector2 axis) => (MathF.Abs(Vector2.Dot(Way, axis)) * Length + MathF.Abs(Vector2.Dot(Side, axis)) * Width) / 2;

    /// <summary>Metres from the edge to a point. 0 inside.</summary>
    public float DistanceTo(Vector3 point)
    {
        var from = new Vector2(point.X, point.Z) - Middle;
        var outside = new Vector2(MathF.Abs(Vector2.Dot(from, Way)) - Length / 2, MathF.Abs(Vector2.Dot(from, Side)) - Width / 2);
        return Vector2.Max(outside, Vector2.Zero).Length();
    }

    /// <summary>How far a point is ahead of the middle, in metres. Negative if it is behind.</summary>
    public float Ahead(Vector3 point) => Vector2.Dot(new Vector2(point.X, point.Z) - Middle, Way);
}

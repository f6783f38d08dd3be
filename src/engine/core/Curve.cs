using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A path for vehicles, boats and passers-by. A place on it is given as the distance from its start, in metres.</summary>
public sealed class Curve
{
    const float Grain = 0.2f; // metres between two points of a bend

    readonly List<Vector3> places = [];
    readonly List<float> distances = [];

    Curve() { }

    /// <summary>Straight lines from corner to corner. Each corner is rounded with its own radius.</summary>
    public static Curve Road(params ReadOnlySpan<(Vector3 Point, float Radius)> corners)
    {
        var curve = new Curve();
        curve.Add(corners[0].Point);
        for (var i = 1; i + 1 < corners.Length; i++)
        {
            var (corner, radius) = corners[i];
            var (from, to) = (corners[i - 1].Point - corner, corners[i + 1].Point - corner);
            var (back, on) = (Vector3.Normalize(from), Vector3.Normalize(to));
            var half = MathF.Acos(Math.Clamp(Vector3.Dot(back, on), -1, 1)) / 2;
            if (radius <= 0 || half > 1.57f)
            {
                curve.Add(corner);
                continue;
            }
            var tangent = MathF.Min(radius / MathF.Tan(half), MathF.Min(Vector3.Distance(curve.places[^1], corner), to.Length()));
            radius = tangent * MathF.Tan(half);
            var centre = corner + Vector3.Normalize(back + on) * (radius / MathF.Sin(half));
            var (begin, end) = (corner + back * tangent - centre, corner + on * tangent - centre);
            var angle = MathF.PI - 2 * half;
            var steps = Math.Max(1, (int)MathF.Ceiling(angle * radius / Grain));
            for (var step = 0; step <= steps; step++)
            {
                var share = (float)step / steps;
                curve.Add(centre + (begin * MathF.Sin((1 - share) * angle) + end * MathF.Sin(share * angle)) / MathF.Sin(angle));
            }
        }
        curve.Add(corners[^1].Point);
        return curve;
    }

    public float Length => distances[^1];

    /// <summary>The place at this distance, and the direction of the path there. The distance is clamped to the path's length.</summary>
    public (Vector3 Place, Vector3 Way) At(float distance)
    {
        if (places.Count == 1)
            return (places[0], Vector3.UnitZ);
        var (i, share) = Find(distance);
        // The path consists of short straight pieces. Blend their directions, so that a vehicle turns smoothly.
        var way = share < 0.5f
            ? Vector3.Lerp(Piece(Math.Max(i - 1, 0)), Piece(i), share + 0.5f)
            : Vector3.Lerp(Piece(i), Piece(Math.Min(i + 1, places.Count - 2)), share - 0.5f);
        return (Vector3.Lerp(places[i], places[i + 1], share), Vector3.Normalize(way));
    }

    /// <summary>The place at this distance. Much faster than <see cref="At"/>, because it leaves out the direction.</summary>
    public Vector3 PlaceAt(float distance)
    {
        if (places.Count == 1)
            return places[0];
        var (i, share) = Find(distance);
        return Vector3.Lerp(places[i], places[i + 1], share);
    }

    /// <summary>Finds the straight piece at this distance, and how far along the piece it is, from 0 to 1.</summary>
    (int Piece, float Share) Find(float distance)
    {
        distance = Math.Clamp(distance, 0, Length);
        var i = distances.BinarySearch(distance);
        i = Math.Clamp(i < 0 ? ~i - 1 : i, 0, places.Count - 2);
        return (i, (distance - distances[i]) / (distances[i + 1] - distances[i]));
    }

    /// <summary>The distance along the path at which it comes closest to this point.</summary>
    public float Nearest(Vector3 point)
    {
        var (nearest, found) = (float.MaxValue, 0f);
        for (var i = 0; i + 1 < places.Count; i++)
        {
            var piece = places[i + 1] - places[i];
            var share = Math.Clamp(Vector3.Dot(point - places[i], piece) / piece.LengthSquared(), 0, 1);
            var away = Vector3.DistanceSquared(point, places[i] + piece * share);
            if (away < nearest)
                (nearest, found) = (away, Geometry.Lerp(distances[i], distances[i + 1], share));
        }
        return found;
    }

    Vector3 Piece(int i) => Vector3.Normalize(places[i + 1] - places[i]);

    void Add(Vector3 place)
    {
        if (places.Count == 0)
        {
            places.Add(place);
            distances.Add(0);
            return;
        }
        var from = places[^1];
        var far = Vector3.Distance(from, place);
        if (far < 1e-4f)
            return;
        // Straight stretches are also cut into short pieces. `At` blends the directions of neighbouring pieces,
        // so on a single long piece, vehicles would still be turning long after the bend.
        var steps = (int)MathF.Ceiling(far / (2 * Grain));
        var begin = distances[^1];
        for (var step = 1; step <= steps; step++)
        {
            places.Add(Vector3.Lerp(from, place, (float)step / steps));
            distances.Add(begin + far * step / steps);
        }
    }
}

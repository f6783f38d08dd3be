using System.Numerics;

namespace Tollaven;

/// <summary>The part of a road that overlaps another road. Only cars of one of the two roads may be on it at a time.</summary>
public sealed class Crossing(Road road, float from, float to)
{
    const float Step = 0.5f; // metres between two compared points of a road
    const float OverlapDistance = 2.5f; // metres; where two roads are closer than this, two cars don't fit side by side
    const float MergeLength = 8; // metres; after that, cars from both roads simply follow each other
    const float SameWay = 0.95f; // cosine of the angle between roads that count as parallel

    public readonly Road road = road;
    public readonly float from = from, to = to;
    /// <summary>The same crossing as a part of the other road.</summary>
    public Crossing other = null!;
    /// <summary>True if this part of the road runs along the street. All cars on it have the street's right of way.</summary>
    public bool IsOnStreet { get; private set; }
    public readonly List<CarFront> holders = new(4);

    /// <summary>Finds all places where these roads cross or merge. Where they only split, nobody has to wait.</summary>
    public static void Find(IReadOnlyList<Road> roads)
    {
        var lines = roads.Select(Line).ToArray();
        for (var a = 0; a < roads.Count; a++)
        {
            for (var b = a + 1; b < roads.Count; b++)
                Find(roads[a], lines[a], roads[b], lines[b]);
        }
        foreach (var road in roads)
        {
            road.crossings.Sort((one, next) => one.from.CompareTo(next.from));
            foreach (var crossing in road.crossings)
                crossing.IsOnStreet = roads.Any(street => street.stops.Length == 0 && Runs(road, crossing.from, along: street));
        }
    }

    static Vector3[] Line(Road road) =>
        [.. Enumerable.Range(0, (int)(road.Length / Step) + 1).Select(i => road.curve.PlaceAt(i * Step))];

    static void Find(Road a, Vector3[] lineA, Road b, Vector3[] lineB)
    {
        var begin = -1;
        var (first, last) = (0, 0);
        for (var i = 0; i <= lineA.Length; i++)
        {
            var nearest = i < lineA.Length ? Nearest(lineA[i], lineB) : -1;
            if (nearest < 0)
            {
                if (begin >= 0)
                {
                    // If the roads meet at an angle, more of the second road is close to the first than the nearest points show.
                    while (first > 0 && Nearest(lineB[first - 1], lineA) >= 0)
                        first--;
                    while (last + 1 < lineB.Length && Nearest(lineB[last + 1], lineA) >= 0)
                        last++;
                    Meet(a, begin, i - 1, b, first, last);
                }
                begin = -1;
                continue;
            }
            if (begin < 0)
            {
                begin = i;
                first = last = nearest;
            }
            (first, last) = (Math.Min(first, nearest), Math.Max(last, nearest));
        }
    }

    static int Nearest(Vector3 point, Vector3[] line)
    {
        var (nearest, found) = (OverlapDistance * OverlapDistance, -1);
        for (var i = 0; i < line.Length; i++)
        {
            var away = Vector3.DistanceSquared(point, line[i]);
            if (away < nearest)
                (nearest, found) = (away, i);
        }
        return found;
    }

    static bool Runs(Road road, float distance, Road along)
    {
        var here = road.curve.At(distance);
        var there = along.curve.At(along.curve.Nearest(here.Place));
        return Vector3.Distance(here.Place, there.Place) < Step && Vector3.Dot(here.Way, there.Way) > SameWay;
    }

    static void Meet(Road a, int beginA, int endA, Road b, int beginB, int endB)
    {
        if (beginA == 0 && beginB == 0)
            return; // they only split here
        var together = Runs(a, (beginA + endA) * Step / 2, along: b)
            || Vector3.Dot(a.curve.At(endA * Step).Way, b.curve.At(endB * Step).Way) > SameWay;
        var one = new Crossing(a, beginA * Step, End(beginA, endA));
        var two = new Crossing(b, beginB * Step, End(beginB, endB));
        (one.other, two.other) = (two, one);
        a.crossings.Add(one);
        b.crossings.Add(two);

        float End(int begin, int end) => together ? MathF.Min(end * Step, begin * Step + MergeLength) : end * Step;
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Finds out which lamps light which things.</summary>
sealed class LampLight
{
    /// <summary>The most lamps for one thing. This is only cheap if the light is calculated per vertex, not per pixel.</summary>
    public const int Most = 24;

    readonly List<(float Distance, Vector4 Place, Vector4 Colour, bool IsHeld)> lamps = [];
    readonly Vector4[] places = new Vector4[Most], colours = new Vector4[Most];
    readonly float[] distances = new float[Most];

    /// <summary>Collects all lamps that light something in the picture, the nearest first.</summary>
    public void Collect(Look look, in Frustum frustum)
    {
        lamps.Clear();
        if (look.Sky.Lamps < 0.01f)
            return;
        var hands = look.InHands.Alive();
        for (var i = 0; i < look.Lamps.Count; i++)
        {
            var lamp = look.Lamps[i];
            var place = lamp.Node.WorldPosition;
            if (frustum.Overlaps(Box.Around(place, new(lamp.Reach * 2))))
                lamps.Add((Vector3.Distance(place, look.Camera.Place), new(place, 1 / lamp.Reach),
                    lamp.Colour.Linear() * (lamp.Strength * look.Sky.Lamps), hands != null && lamp.Node.IsPartOf(hands)));
        }
        lamps.Sort(static (one, other) => one.Distance.CompareTo(other.Distance));
    }

    public bool Reaches(Batch batch)
    {
        foreach (var (_, place, _, isHeld) in lamps)
        {
            if ((batch.IsHeld || !isHeld) && Distance(place, batch.Bounds) < 1)
                return true;
        }
        return false;
    }

    /// <summary>Gives a shader the lamps that reach the batch. A lamp in the player's hands only lights things that they hold.</summary>
    public void Light(Shader shader, Batch batch, int most)
    {
        var (count, box) = (0, batch.Bounds);
        foreach (var (_, place, colour, isHeld) in lamps)
        {
            var distance = Distance(place, box);
            if (distance >= 1 || isHeld && !batch.IsHeld)
                continue;
            // All lamps within the thing's bounds have distance 0. Prefer those near its middle, because they light most of it.
            distance += Vector3.Distance(box.Centre, new(place.X, place.Y, place.Z)) * 0.01f;
            var at = count;
            while (at > 0 && distances[at - 1] > distance)
                at--;
            if (at == most)
                continue;
            count = Math.Min(count + 1, most);
            for (var i = count - 1; i > at; i--)
                (distances[i], places[i], colours[i]) = (distances[i - 1], places[i - 1], colours[i - 1]);
            (distances[at], places[at], colours[at]) = (distance, place, colour);
        }
        shader.Set("lampCount", count);
        shader.Set("lampPlace", places.AsSpan(0, most));
        shader.Set("lampColour", colours.AsSpan(0, most));
    }

    /// <summary>The distance from a lamp to a box, as a share of the lamp's reach. From 1 on, no light arrives.</summary>
    static float Distance(Vector4 lamp, in Box box)
    {
        var place = new Vector3(lamp.X, lamp.Y, lamp.Z);
        return Vector3.Distance(Vector3.Clamp(place, box.Least, box.Most), place) * lamp.W;
    }
}

using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A line that vehicles follow: how fast its bends can be taken, where one stops on it, and where it meets other roads.</summary>
public sealed class Road : Component
{
    /// <summary>Where axles are: this share of a vehicle's length before and behind its middle.</summary>
    public const float Axle = 0.31f;

    const float Grain = 0.5f; // metres between two known speeds
    const float SidewaysPull = 2.5f; // what passengers put up with in a bend, m/s²
    const float LeastSpeed = 2;
    static readonly Vector2 carRoom = new(2.1f, 4.9f);

    public readonly string id;
    public readonly Curve curve;
    /// <summary>Metres along the road, in the order of the plan.</summary>
    public readonly float[] stops = [];
    public readonly List<Crossing> crossings = [];
    /// <summary>Customers on it who have not been served yet, and when there last was one.</summary>
    public int currentCarCount;
    public double busyAt = double.MinValue;
    public bool isFuelPath;
    /// <summary>The business it leads to, unless that is a pump.</summary>
    public RoadService? service;

    readonly float[] limits;

    public Road(SitePlan plan, string id)
    {
        this.id = id;
        curve = Curve.Road([.. plan.Value(id, "points").EnumerateArray()
            .Select(point => (Flat(point), point.GetArrayLength() > 2 ? point[2].GetSingle() : 0f))]);
        if (plan.Find(id, "stops") is { } marks)
            stops = [.. marks.EnumerateObject().Select(mark => curve.Nearest(Flat(mark.Value)))];
        limits = FindLimits();
    }

    public float Length => curve.Length;

    /// <summary>The most speed that one may have there, to have braked in time for the next bend.</summary>
    public float LimitAt(float distance) => limits[Math.Clamp((int)(distance / Grain), 0, limits.Length - 1)];

    /// <summary>The ground that a vehicle covers there. Its axles are on the line, so its middle cuts bends a little, as cars do.</summary>
    public Footprint PrintAt(float distance, float length, float width, float margin = 0)
    {
        var (front, rear) = (curve.At(distance + length * Axle).Place, curve.At(distance - length * Axle).Place);
        return Footprint.Of((front + rear) / 2, front - rear, length + margin, width + margin);
    }

    /// <summary>Cars stand there, so nobody plans his way through that place until the piece is removed.</summary>
    public WalkMap.Piece KeepPeopleOff(float distance)
    {
        var (place, way) = curve.At(distance);
        return Node.WalkMap.AddObstacle(place, carRoom, way.Yaw());
    }

    /// <summary>The player would see a vehicle of this length there.</summary>
    public bool IsSeenAt(float distance, float length) =>
        App.Look.Camera.Sees(Box.Around(curve.At(distance).Place + new Vector3(0, 1.5f, 0), new(length + 1, 3, length + 1)));

    float[] FindLimits()
    {
        var speeds = new float[(int)(Length / Grain) + 1];
        for (var i = speeds.Length - 1; i >= 0; i--)
        {
            var (before, after) = (curve.At(i * Grain - 1), curve.At(i * Grain + 1));
            var turn = MathF.Acos(Math.Clamp(Vector3.Dot(before.Way, after.Way), -1, 1));
            var radius = turn < 1e-3f ? float.MaxValue : Vector3.Distance(before.Place, after.Place) / turn;
            speeds[i] = MathF.Max(MathF.Sqrt(SidewaysPull * radius), LeastSpeed);
            if (i + 1 < speeds.Length)
                speeds[i] = MathF.Min(speeds[i], MathF.Sqrt(speeds[i + 1] * speeds[i + 1] + 2 * PathFollower.SoftBrake * Grain));
        }
        return speeds;
    }

    static Vector3 Flat(JsonElement point) => new(point[0].GetSingle(), 0, point[1].GetSingle());
}

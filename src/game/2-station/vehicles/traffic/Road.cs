using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A line that vehicles follow, with its stops, its speed limits in bends, and its crossings with other roads.</summary>
public sealed class Road : Component
{
    /// <summary>Distance from a vehicle's middle to each of its axles, as a share of its length.</summary>
    public const float Axle = 0.31f;

    const float LimitStep = 0.5f; // metres between two entries of the speed limits
    const float MostSidewaysPull = 2.5f; // m/s² that passengers accept in a bend
    const float LeastSpeed = 2; // m/s
    static readonly Vector2 carRoom = new(2.1f, 4.9f);

    public readonly string id;
    public readonly Curve curve;
    /// <summary>Where vehicles can stop, as distances along the road. In the order of the site plan.</summary>
    public readonly float[] stops = [];
    public readonly List<Crossing> crossings = [];
    /// <summary>The number of customers on this road who haven't paid yet.</summary>
    public int currentCarCount;
    /// <summary>The last time when this road had a customer who hadn't paid yet.</summary>
    public double busyAt = double.MinValue;
    public bool isFuelPath;
    /// <summary>The business at this road. Null for the pumps' roads and the streets.</summary>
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

    /// <summary>The highest speed at this distance from which a vehicle can still brake in time for the next bend.</summary>
    public float LimitAt(float distance) => limits[Math.Clamp((int)(distance / LimitStep), 0, limits.Length - 1)];

    /// <summary>The ground that a vehicle covers at this distance. Its axles are on the line, so its middle cuts bends a little.</summary>
    public Footprint FootprintAt(float distance, float length, float width, float margin = 0)
    {
        var (front, rear) = (curve.PlaceAt(distance + length * Axle), curve.PlaceAt(distance - length * Axle));
        return Footprint.Of((front + rear) / 2, front - rear, length + margin, width + margin);
    }

    /// <summary>Blocks the walk map where a car stops, until the returned piece is removed.</summary>
    public WalkMap.Piece KeepPeopleOff(float distance)
    {
        var (place, way) = curve.At(distance);
        return Node.WalkMap.AddObstacle(place, carRoom, way.Yaw());
    }

    /// <summary>True if the player would see a vehicle of this length at this distance.</summary>
    public bool IsSeenAt(float distance, float length) =>
        App.Look.Camera.Sees(Box.Around(curve.PlaceAt(distance) + new Vector3(0, 1.5f, 0), new(length + 1, 3, length + 1)));

    float[] FindLimits()
    {
        var speeds = new float[(int)(Length / LimitStep) + 1];
        for (var i = speeds.Length - 1; i >= 0; i--)
        {
            var (before, after) = (curve.At(i * LimitStep - 1), curve.At(i * LimitStep + 1));
            var turn = MathF.Acos(Math.Clamp(Vector3.Dot(before.Way, after.Way), -1, 1));
            var radius = turn < 1e-3f ? float.MaxValue : Vector3.Distance(before.Place, after.Place) / turn;
            speeds[i] = MathF.Max(MathF.Sqrt(MostSidewaysPull * radius), LeastSpeed);
            if (i + 1 < speeds.Length)
                speeds[i] = MathF.Min(speeds[i], MathF.Sqrt(speeds[i + 1] * speeds[i + 1] + 2 * PathFollower.SoftBrake * LimitStep));
        }
        return speeds;
    }

    static Vector3 Flat(JsonElement point) => new(point[0].GetSingle(), 0, point[1].GetSingle());
}

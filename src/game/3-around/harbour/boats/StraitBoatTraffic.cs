using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The boats that only cross the strait, far from the quay, and sometimes the ferry.</summary>
public sealed class StraitBoatTraffic : Component
{
    const float edge = 380, ferryLaneZ = 104, spacing = 45;
    const float spawnMin = 6, spawnMax = 13, ferryMin = 60, ferryMax = 110;
    const int maxBoats = 7, prewarm = 4;
    const float KeepsPaceAt = 34, FallsBackAt = 18; // metres to the boat ahead at which a boat slows down to its speed, or below it
    const float Throttle = 1.5f; // metres per second, each second
    const float Wander = 3, WanderPace = 0.05f; // metres to either side, and radians per second
    const float SecondPersonChance = 0.4f;

    /// <summary>The lanes are far enough apart for two boats that drift towards each other.</summary>
    static readonly (float Z, int Direction)[] lanes = [(80, 1), (89, -1)];

    sealed record Passage(StraitBoat Boat, float LaneZ, int Direction, float TargetSpeed, float Drift, float Phase);

    readonly List<Passage> live = [];
    double nextBoat, nextFerry;

    static Chance Chance => StraitBoat.Chance;

    protected override void Started()
    {
        nextBoat = Clock.Now + Chance.Between(spawnMin, spawnMax);
        nextFerry = Clock.Now + Chance.Between(10, ferryMin);
        for (var i = 0; i < prewarm; i++)
            Send(Chance.Between(-0.7f, 0.7f) * edge);
        if (Chance.Happens(0.5f))
            LaunchFerry(Chance.Between(-0.6f, 0.6f) * edge);
    }

    protected override void Update()
    {
        if (Clock.Now >= nextBoat)
        {
            nextBoat = Clock.Now + Chance.Between(spawnMin, spawnMax);
            if (live.Count < maxBoats)
                Send(null);
        }
        if (Clock.Now >= nextFerry)
            LaunchFerry(Chance.Happens(0.5f) ? -edge : edge);

        for (var i = live.Count - 1; i >= 0; i--)
        {
            var boat = live[i].Boat;
            Sail(live[i]);
            if (MathF.Abs(boat.X) <= edge + 5)
                continue;
            if (boat.kind == BoatKind.Ferry)
                nextFerry = Clock.Now + Chance.Between(ferryMin, ferryMax);
            live.RemoveAt(i);
            boat.PutAway();
        }
    }

    /// <summary>Adds a boat on a random lane, if there is room.</summary>
    /// <param name="at">X position where the boat appears. Null for the beginning of the lane.</param>
    void Send(float? at)
    {
        var (z, direction) = Chance.Pick(lanes);
        var x = at ?? -direction * edge;
        if (!live.Exists(other => other.LaneZ == z && MathF.Abs(other.Boat.X - x) < spacing))
            Spawn(BoatKind.Pick(Chance), x, z, direction, Chance.Between(0.8f, 1.15f)).Crew.BoardAnybody(SecondPersonChance);
    }

    void LaunchFerry(float x)
    {
        Spawn(BoatKind.Ferry, x, ferryLaneZ, x < 0 ? 1 : -1, 1);
        nextFerry = double.MaxValue;
    }

    StraitBoat Spawn(BoatKind kind, float x, float z, int direction, float speedScale)
    {
        var boat = StraitBoat.Make(kind);
        boat.Steer(new(x, 0, z), 90 * direction, kind.cruise * speedScale);
        live.Add(new(boat, z, direction, boat.Speed, Chance.Between(-1, 1), Chance.Between(0, 100)));
        Add(boat.Node);
        return boat;
    }

    void Sail(Passage passage)
    {
        var (boat, z, direction, wanted, drift, phase) = passage;
        foreach (var other in live)
        {
            var gap = (other.Boat.X - boat.X) * direction - other.Boat.HalfLength - boat.HalfLength;
            if (other.LaneZ == z && gap is > -1 and < KeepsPaceAt)
                wanted = MathF.Min(wanted, other.Boat.Speed * (gap < FallsBackAt ? 0.75f : 1));
        }
        var speed = Geometry.Towards(boat.Speed, wanted, Throttle * Clock.Delta);
        var (sin, cos) = MathF.SinCos((float)((WanderPace * Clock.Now + phase) % Math.Tau));
        var heading = new Vector3(MathF.Max(speed, 1) * direction, 0, drift * Wander * WanderPace * cos);
        boat.Steer(new(boat.X + speed * direction * Clock.Delta, 0, z + drift * Wander * sin), heading.Yaw(), speed);
    }
}

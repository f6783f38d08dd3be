using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Steers a boat from the west into a berth at a pier. Later the boat backs out and sails away to the east.</summary>
/// <param name="berth">The point on the pier's edge next to the moored boat's bow, and the direction from the pier to the boat.</param>
public sealed class BerthTrip(Spot berth) : Component
{
    const float TurnRadius = 9;
    const float LaneSpeed = 6.5f, TurnSpeed = 2.4f, BerthSpeed = 1.4f, AsternSpeed = 1.2f;
    const float Brake = 1.1f, Throttle = 1;
    const float NearestStartX = -45, RemovableFromX = 60;
    const float AskDistance = 20; // the boat asks for the fairway this many metres before the turn, which is just enough to stop
    const float ClearZ = 56; // once the boat is closer to the quay than this, its stern no longer blocks the fairway
    const float ArrivedWithin = 0.03f; // metres

    Curve way = null!;
    float sailed, pace;

    StraitBoat Boat => Get<StraitBoat>()!;

    /// <summary>−1 if the berth is west of its pier, 1 if it is east.</summary>
    int Side => berth.Yaw > 180 ? -1 : 1;
    Vector3 Middle => new(berth.Place.X + (Boat.HalfBeam + 0.2f) * Side, 0, berth.Place.Z + Boat.HalfLength);
    /// <summary>The point on the pier where the crew lands, at the gap in the rail.</summary>
    public Vector3 Slip => new(berth.Place.X - 0.5f * Side, berth.Place.Y, Middle.Z);

    /// <summary>Sails into the berth and ends when the boat is moored. Only one boat may do this at a time, or they collide.</summary>
    public IEnumerator<Wait> SailIn()
    {
        var (furthest, lane) = (The.Fairway.Arrival.X, The.Fairway.Arrival.Z);
        var start = Boat.HiddenStart(NearestStartX, furthest, lane);
        Begin(LaneSpeed, (new(start, 0, lane), 0), (Middle with { Z = lane }, TurnRadius), (Middle, 0));
        var turnAt = Middle.X - TurnRadius - start;
        while (turnAt - sailed > AskDistance || !The.Fairway.Grants(Boat, passes: false))
            yield return Sail(LaneSpeed, turnAt);
        while (way.Length - sailed > ArrivedWithin)
        {
            var limit = MathF.Min(SlowingTo(TurnSpeed, turnAt), SlowingTo(BerthSpeed, turnAt + TurnRadius * MathF.PI / 2));
            yield return Sail(MathF.Min(LaneSpeed, limit), way.Length);
            if (Node.Position.Z < ClearZ)
                The.Fairway.Leave(Boat);
        }
        Boat.Steer(Middle, 180, 0);
    }

    /// <summary>Ends as soon as the boat may leave. The boat then backs out, sails away and removes itself.</summary>
    public IEnumerator<Wait> CastOff()
    {
        yield return Wait.Until(() => The.Fairway.Grants(Boat, passes: false));
        Run(SailOut());
    }

    IEnumerator<Wait> SailOut()
    {
        var (gone, lane) = (The.Fairway.Departure.X, The.Fairway.Departure.Z);
        var backedTo = new Vector3(Middle.X - TurnRadius, 0, lane);
        Begin(0, (Middle, 0), (Middle with { Z = lane }, TurnRadius), (backedTo, 0));
        while (way.Length - sailed > ArrivedWithin)
            yield return Sail(AsternSpeed, way.Length, astern: true);

        Begin(0, (backedTo, 0), (backedTo with { X = gone + 30 }, 0));
        The.Fairway.Grants(Boat, passes: true);
        while (Boat.X < RemovableFromX || Boat.X < gone && Boat.Seen(Node.Position))
        {
            yield return Sail(LaneSpeed, way.Length);
            if (Boat.X - Boat.HalfLength > Fairway.East)
                The.Fairway.Leave(Boat);
        }
        Boat.PutAway();
    }

    void Begin(float speed, params ReadOnlySpan<(Vector3, float)> corners)
    {
        way = Curve.Road(corners);
        sailed = 0;
        pace = speed;
    }

    /// <summary>The highest speed at which the boat can still slow down to this speed in time.</summary>
    /// <param name="at">Where it has to be that slow, in metres along the path.</param>
    float SlowingTo(float speed, float at) => MathF.Sqrt(speed * speed + 2 * Brake * MathF.Max(at - sailed, 0));

    /// <summary>Moves the boat along its path for one frame.</summary>
    /// <param name="limit">Highest speed.</param>
    /// <param name="stop">Where it has to stop, in metres along the path.</param>
    Wait Sail(float limit, float stop, bool astern = false)
    {
        var wanted = MathF.Min(limit, SlowingTo(0, stop));
        pace = Geometry.Towards(pace, wanted, (wanted < pace ? 2 * Brake : Throttle) * Clock.Delta);
        sailed = MathF.Min(sailed + pace * Clock.Delta, stop);
        var (place, ahead) = way.At(sailed);
        Boat.Steer(place, (astern ? -ahead : ahead).Yaw(), astern ? -pace : pace);
        return Wait.Frame;
    }
}

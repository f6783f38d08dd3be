using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A boat's way from the west into a berth beside a pier, and astern out of it and away to the east.</summary>
/// <param name="berth">The point on the pier's edge beside the moored boat's bow, and the direction from the pier to the boat.</param>
public sealed class BerthTrip(Spot berth) : Component
{
    const float Turn = 9;
    const float LaneSpeed = 6.5f, TurnSpeed = 2.4f, BerthSpeed = 1.4f, AsternSpeed = 1.2f;
    const float Brake = 1.1f, Throttle = 1;
    const float NearestStartX = -45, PutAwayFromX = 60;
    const float AsksAt = 20; // metres before the turn: just enough to stop in
    const float ClearZ = 56; // from here in its stern is out of everybody's way
    const float There = 0.03f;

    Curve way = null!;
    float sailed, pace;

    StraitBoat Boat => Get<StraitBoat>()!;

    /// <summary>−1 if the boat lies west of its pier, 1 if east.</summary>
    int Side => berth.Yaw > 180 ? -1 : 1;
    Vector3 Middle => new(berth.Place.X + (Boat.HalfBeam + 0.2f) * Side, 0, berth.Place.Z + Boat.HalfLength);
    /// <summary>On the pier, at the gap in its rail.</summary>
    public Vector3 Slip => new(berth.Place.X - 0.5f * Side, berth.Place.Y, Middle.Z);

    /// <summary>At its end the boat lies moored. One at a time: they would meet on the lane.</summary>
    public IEnumerator<Wait> SailIn()
    {
        var (furthest, lane) = (The.Fairway.Arrival.X, The.Fairway.Arrival.Z);
        var start = Boat.HiddenStart(NearestStartX, furthest, lane);
        Begin(LaneSpeed, (new(start, 0, lane), 0), (Middle with { Z = lane }, Turn), (Middle, 0));
        var turnAt = Middle.X - Turn - start;
        while (turnAt - sailed > AsksAt || !The.Fairway.Grants(Boat, passes: false))
            yield return Sail(LaneSpeed, turnAt);
        while (way.Length - sailed > There)
        {
            var limit = MathF.Min(SlowingTo(TurnSpeed, turnAt), SlowingTo(BerthSpeed, turnAt + Turn * MathF.PI / 2));
            yield return Sail(MathF.Min(LaneSpeed, limit), way.Length);
            if (Node.Position.Z < ClearZ)
                The.Fairway.Leave(Boat);
        }
        Boat.Steer(Middle, 180, 0);
    }

    /// <summary>Ends when the boat begins to back out. It finds its own way from there, and is gone in the end.</summary>
    public IEnumerator<Wait> CastOff()
    {
        yield return Wait.Until(() => The.Fairway.Grants(Boat, passes: false));
        Run(SailOut());
    }

    IEnumerator<Wait> SailOut()
    {
        var (gone, lane) = (The.Fairway.Departure.X, The.Fairway.Departure.Z);
        var backedTo = new Vector3(Middle.X - Turn, 0, lane);
        Begin(0, (Middle, 0), (Middle with { Z = lane }, Turn), (backedTo, 0));
        while (way.Length - sailed > There)
            yield return Sail(AsternSpeed, way.Length, astern: true);

        Begin(0, (backedTo, 0), (backedTo with { X = gone + 30 }, 0));
        The.Fairway.Grants(Boat, passes: true);
        while (Boat.X < PutAwayFromX || Boat.X < gone && Boat.Seen(Node.Position))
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

    /// <summary>The most speed that the boat may have now, to be down to this speed there.</summary>
    float SlowingTo(float speed, float at) => MathF.Sqrt(speed * speed + 2 * Brake * MathF.Max(at - sailed, 0));

    /// <summary>One frame of the way.</summary>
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

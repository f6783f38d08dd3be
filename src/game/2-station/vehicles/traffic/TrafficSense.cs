using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Brings a walker safely across roads. They walk around standing vehicles and let moving ones pass.</summary>
public sealed class TrafficSense(Walker walker) : Component
{
    const float Sight = 9;
    const float Stride = 0.6f, Margin = 0.3f;
    const double HoldUpTime = 1; // seconds; a walker still counts as holding up a car this long after it stopped for them

    readonly List<(PathFollower Vehicle, WalkMap.Piece Piece)> standing = [];
    double holdsUpUntil;

    /// <summary>
    /// True to add all standing vehicles nearby to the walk map, so that paths for others avoid them, too. Otherwise only those in the
    /// walker's own way are added, because every change of the map costs time.
    /// </summary>
    public bool LeadsOthers { get; init; }
    public bool HoldsUpACar => Clock.Now < holdsUpUntil;

    protected override void Update()
    {
        for (var i = standing.Count - 1; i >= 0; i--)
        {
            if (standing[i].Vehicle is { IsLive: true, IsStanding: true })
                continue;
            standing[i].Piece.Remove();
            standing.RemoveAt(i);
        }
        walker.GivesWay = false;
        if (walker.HasGoal || LeadsOthers)
            LookAround();
    }

    void LookAround()
    {
        var place = Node.WorldPosition;
        var way = (walker.NextCorner - place).Flat();
        var (far, ahead) = (way.Length(), Geometry.Turn(way.Yaw()).Forward());
        var vehicles = The.Traffic.Rules.Vehicles;
        for (var i = 0; i < vehicles.Count; i++)
        {
            var vehicle = vehicles[i].Follower;
            var distance = vehicle.Footprint.DistanceTo(place);
            if (distance > Sight)
                continue;
            if (vehicles[i].WaitsFor(walker))
                holdsUpUntil = Clock.Now + HoldUpTime;
            // The walker's next step must not end in the side of a moving vehicle.
            if (!vehicle.IsStanding)
                walker.GivesWay |= vehicle.Footprint.DistanceTo(place + ahead * Stride) < MathF.Min(walker.Radius + Margin, distance);
            else if (LeadsOthers || IsInTheWay(vehicle.Footprint, place, ahead, MathF.Min(far, Sight)))
                GoRound(vehicle);
        }
    }

    bool IsInTheWay(in Footprint footprint, Vector3 place, Vector3 ahead, float far)
    {
        for (var walked = 0f; walked < far; walked += Stride)
        {
            if (footprint.DistanceTo(place + ahead * walked) < walker.Radius)
                return true;
        }
        return false;
    }

    void GoRound(PathFollower vehicle)
    {
        foreach (var known in standing)
        {
            if (known.Vehicle == vehicle)
                return;
        }
        var body = vehicle.Node;
        standing.Add((vehicle, walker.Map.AddObstacle(body.WorldPosition, new(vehicle.Width, vehicle.Length), body.WorldRotation.Yaw())));
    }

    protected override void Disabled()
    {
        walker.GivesWay = false;
        foreach (var (_, piece) in standing)
            piece.Remove();
        standing.Clear();
    }
}

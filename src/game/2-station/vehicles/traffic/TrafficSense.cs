using Tollaven.Engine;

namespace Tollaven;

/// <summary>For somebody whose way crosses the roads: he goes round the vehicles that stand, and lets those pass that drive.</summary>
public sealed class TrafficSense(Walker walker) : Component
{
    const float Sight = 9;
    const float Stride = 0.6f, Margin = 0.3f;
    const double Clearing = 1; // seconds he walks on after a car had to brake for him

    readonly Collider[] near = new Collider[16];
    readonly List<(PathFollower Vehicle, WalkMap.Piece Piece)> standing = [];
    double clearsUntil;

    /// <summary>The walker's next stride would end in the side of a moving vehicle.</summary>
    public bool MustGiveWay { get; private set; }
    public bool HoldsUpACar => Clock.Now < clearsUntil;

    protected override void Update()
    {
        for (var i = standing.Count - 1; i >= 0; i--)
        {
            if (standing[i].Vehicle is { IsLive: true, IsStanding: true })
                continue;
            standing[i].Piece.Remove();
            standing.RemoveAt(i);
        }
        MustGiveWay = false;
        var place = Node.WorldPosition;
        var ahead = place + Geometry.Turn((walker.NextCorner - place).Yaw()).Forward() * Stride;
        foreach (var solid in near.AsSpan(0, App.Physics.InSphere(place, Sight, near, Layers.Mask(Layers.Car))))
        {
            if (solid.Node.InParents<CarFront>() is not { Follower: var vehicle } front)
                continue;
            if (front.WaitsFor(walker))
                clearsUntil = Clock.Now + Clearing;
            if (vehicle.IsStanding)
                GoRound(vehicle);
            else if (vehicle.Print.DistanceTo(ahead) < MathF.Min(walker.Radius + Margin, vehicle.Print.DistanceTo(place)))
                MustGiveWay = true;
        }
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
        foreach (var (_, piece) in standing)
            piece.Remove();
        standing.Clear();
    }
}

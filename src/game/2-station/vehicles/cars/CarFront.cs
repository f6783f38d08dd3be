using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Looks along the road for vehicles and people, and makes the vehicle brake for them. While this component is switched off or the vehicle
/// reverses, it only looks for people.
/// </summary>
public sealed class CarFront : Component
{
    public const string StepAside = "Step aside. A car can't get past you.";
    const float Gap = 1.2f; // metres kept to the vehicle ahead
    const float LookAhead = 2.5f; // metres to look beyond the braking distance
    const float CheckStep = 0.5f; // metres between two checks along the road
    const float PeopleRoom = 0.35f; // metres
    // Metres from the middle of a person to a car that reverses into a bay. This is very little, because people stay where they plugged in
    // the car before. If the new car is wider, it gently pushes the player aside.
    const float RoomInBay = 0.4f;
    const float PredictionTime = 0.5f; // seconds for which a walker's way is predicted
    const double Patience = 3; // seconds until the vehicle drives past somebody who stands still, except the player
    const float PileSize = 5; // metres; boxes that are closer to each other count as one thing
    const double HonksAfter = 2.5;

    readonly List<CarFront> near = new(8);
    readonly List<Presence> passedBy = [];
    Presence? person;
    double stillSince, honkDue, passesUntil;

    public CarFront(PathFollower follower)
    {
        Follower = follower;
        Claims = new(this);
    }

    public PathFollower Follower { get; }
    public CrossingClaims Claims { get; }
    /// <summary>The vehicle ahead that this one waits for or follows.</summary>
    public CarFront? Blocker { get; private set; }
    /// <summary>The person in the way. Null while the vehicle is parked: it doesn't look ahead then, so they may have left.</summary>
    Presence? InTheWay => Follower.IsDriving ? person : null;
    public bool WaitsForPerson => InTheWay != null;
    public bool WaitsForPlayer => InTheWay is { Node.Tag: "Player" };
    public bool WaitsFor(Presence somebody) => InTheWay == somebody;
    /// <summary>The vehicle that this one may drive through, to end a jam.</summary>
    public CarFront? Passes { get; private set; }

    internal void Pass(CarFront other, double seconds) => (Passes, passesUntil) = (other, Clock.Now + seconds);

    /// <summary>Looks ahead, and limits how far and how fast the vehicle may drive.</summary>
    internal void Look(List<CarFront> vehicles, List<Presence> people)
    {
        var reach = Follower.BrakingDistance + LookAhead + Gap;
        var footprint = Follower.Footprint;
        var isReversing = Follower.Way < 0;
        // People behind the bay that the vehicle backs into are safe, so it looks no further than its stop.
        LookForPeople(people, footprint,
            isReversing ? MathF.Min(reach, Follower.distanceTravelled - (Follower.stop ?? 0) - CheckStep) : reach);
        Blocker = null;
        if (On && !isReversing)
            LookForVehicles(vehicles, footprint, reach);
    }

    void LookForVehicles(List<CarFront> vehicles, in Footprint footprint, float reach)
    {
        if (Clock.Now > passesUntil)
            Passes = null;
        near.Clear();
        foreach (var other in vehicles)
        {
            var far = reach + (Follower.Length + other.Follower.Length) / 2 + 1;
            if (other != this && other != Passes && Vector2.DistanceSquared(other.Follower.Footprint.Middle, footprint.Middle) < far * far)
                near.Add(other);
        }
        for (var ahead = 0f; ahead <= reach && near.Count > 0; ahead += CheckStep)
        {
            if ((Blocker = Meets(ahead, footprint)) == null)
                continue;
            var (clear, blocked) = (MathF.Max(ahead - CheckStep, 0), ahead);
            for (var i = 0; i < 3 && ahead > 0; i++)
            {
                var middle = (clear + blocked) / 2;
                (clear, blocked) = Meets(middle, footprint) == null ? (middle, blocked) : (clear, middle);
            }
            var way = Follower.FootprintAt(Follower.distanceTravelled + clear).Way;
            Follower.KeepBehind(Follower.distanceTravelled + clear - Gap,
                MathF.Max(Vector2.Dot(Blocker.Follower.Footprint.Way, way) * Blocker.Follower.Pace, 0));
            return;
        }
    }

    CarFront? Meets(float ahead, in Footprint now)
    {
        var footprint = Follower.FootprintAt(Follower.distanceTravelled + ahead, 0.1f);
        foreach (var other in near)
        {
            // A vehicle that touches this one from behind is not in its way.
            if (footprint.Meets(other.Follower.Footprint) && (ahead > 0 || now.Ahead(other.Node.WorldPosition) > 0))
                return other;
        }
        return null;
    }

    void LookForPeople(List<Presence> people, in Footprint footprint, float reach)
    {
        passedBy.RemoveAll(static each => each.IsDestroyed || IsWalking(each));
        Presence? found = null;
        var (free, way) = (reach + CheckStep, Follower.Way);
        foreach (var each in people)
        {
            // People next to the car are not in its way.
            if (footprint.DistanceTo(each.Place) > reach + 3 || way * footprint.Ahead(each.Place) < Follower.Length / 2 - 0.2f ||
                passedBy.Contains(each))
                continue;
            var room = way < 0 ? RoomInBay : each.Radius + PeopleRoom;
            var soon = each.Place + each.Velocity * PredictionTime;
            for (var ahead = 0f; ahead < free; ahead += CheckStep)
            {
                var there = Follower.FootprintAt(Follower.distanceTravelled + way * ahead);
                if (MathF.Min(there.DistanceTo(each.Place), there.DistanceTo(soon)) < room)
                    (found, free) = (each, ahead);
            }
        }
        if (found != person)
        {
            person = found;
            stillSince = Clock.Now;
            honkDue = Clock.Now + HonksAfter;
        }
        if (found == null)
            return;
        Follower.StopAt(Follower.distanceTravelled + way * (free - CheckStep));
        if (Follower.IsStanding && Clock.Now >= honkDue)
        {
            var chance = App.Random("traffic");
            (chance.Happens(0.5f) ? Sounds.longHorn : Sounds.shortHorn).Play(Node.WorldPosition);
            honkDue = Clock.Now + chance.Between(6, 9);
            if (WaitsForPlayer)
                The.Toasts.OpenNotification(StepAside, 3, NotificationKind.Warning);
        }
        // Somebody who stands still may be waiting for this car, so it drives past them after a while.
        if (WaitsForPlayer || IsWalking(found))
            stillSince = Clock.Now;
        else if (Clock.Now > stillSince + Patience)
            DrivePast(found, people);
    }

    /// <summary>Ignores somebody from now on. Boxes that lie close together count as one thing.</summary>
    void DrivePast(Presence somebody, List<Presence> people) => passedBy.AddRange(people.FindAll(each => each == somebody
        || somebody.IsClutter && each.IsClutter && Vector3.Distance(each.Place, somebody.Place) < PileSize));

    static bool IsWalking(Presence person) => person.Velocity.LengthSquared() > 0.01f;
}

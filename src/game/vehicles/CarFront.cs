using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The driver's eyes: what stands or walks on the ground that the vehicle is about to cover.</summary>
public sealed class CarFront(PathFollower follower) : Component
{
    const float Gap = 1.2f; // kept to whatever is ahead
    const float Sight = 2.5f; // more than it takes to brake
    const float Glance = 0.5f; // metres between two looks along the road
    const float PeopleRoom = 0.35f;
    const float Foresight = 0.5f; // seconds; so far ahead a walker's way is guessed
    const double Patience = 3; // with people who stand about; the player is waited for without end
    const double HonksAfter = 2.5;

    readonly List<PathFollower> near = [];
    Presence? person;
    double personSince, honkDue;

    public PathFollower Follower => follower;
    /// <summary>The vehicle it waits for or follows.</summary>
    public PathFollower? Blocker { get; private set; }
    public bool WaitsForPerson => person != null;

    /// <summary>A jam is opened by driving through this one, for as long as it takes.</summary>
    public PathFollower? passes { get; internal set; }
    internal double passesUntil;

    /// <summary>Tells the vehicle how far the way is free.</summary>
    internal void Look(List<CarFront> vehicles, List<Presence> people)
    {
        if (Clock.Now > passesUntil)
            passes = null;
        var reach = follower.Pace * follower.Pace / (2 * PathFollower.SoftBrake) + Sight + Gap;
        var print = follower.Print;
        near.Clear();
        Blocker = null;
        foreach (var other in On ? vehicles : [])
        {
            var far = reach + (follower.Length + other.Follower.Length) / 2 + 1;
            if (other != this && other.Follower != passes && Vector2.DistanceSquared(other.Follower.Print.Middle, print.Middle) < far * far)
                near.Add(other.Follower);
        }
        var someone = LookForPeople(people, print, reach);
        if (near.Count == 0 && someone == null)
            return;

        var clear = -Glance;
        for (var ahead = 0f; ahead <= reach; clear = ahead, ahead += Glance)
        {
            if (Meets(ahead, print) is not { } blocker)
                continue;
            var (least, most) = (MathF.Max(clear, 0), ahead);
            for (var i = 0; i < 3 && ahead > 0; i++)
            {
                var middle = (least + most) / 2;
                (least, most) = Meets(middle, print) == null ? (middle, most) : (least, middle);
            }
            Blocker = blocker;
            var way = follower.PrintAt(follower.distanceTravelled + least).Way;
            var pace = MathF.Max(Vector2.Dot(blocker.Print.Way, way) * blocker.Pace, 0);
            follower.Keep(follower.distanceTravelled + least - Gap, pace);
            break;
        }
    }

    PathFollower? Meets(float ahead, in Footprint now)
    {
        var print = follower.PrintAt(follower.distanceTravelled + ahead, 0.1f);
        foreach (var other in near)
        {
            // Whoever touches it from behind is not in its way.
            if (print.Meets(other.Print) && (ahead > 0 || Vector2.Dot(other.Print.Middle - now.Middle, now.Way) > 0))
                return other;
        }
        return null;
    }

    Presence? LookForPeople(List<Presence> people, in Footprint print, float reach)
    {
        Presence? found = null;
        var free = float.MaxValue;
        foreach (var each in people)
        {
            var soon = each.Place + each.Velocity * Foresight;
            var away = Vector2.Distance(new(each.Place.X, each.Place.Z), print.Middle);
            if (away > reach + follower.Length / 2 + 3 || each == person && IsIgnored(each))
                continue;
            for (var ahead = 0f; ahead <= reach && ahead < free; ahead += Glance)
            {
                var there = follower.PrintAt(follower.distanceTravelled + ahead);
                if (!IsInWay(there, each.Place, each.Radius) && !IsInWay(there, soon, each.Radius))
                    continue;
                (found, free) = (each, ahead);
                break;
            }

            // Who stands beside the car may stay there.
            bool IsInWay(in Footprint there, Vector3 place, float radius) =>
                there.DistanceTo(place) < radius + PeopleRoom && follower.Print.Ahead(place) > follower.Length / 2 - 0.2f;
        }
        if (found != person)
            (person, personSince, honkDue) = (found, Clock.Now, Clock.Now + HonksAfter);
        if (found == null)
            return null;
        follower.StopAt(follower.distanceTravelled + free - Glance);
        if (follower.IsStanding && Clock.Now >= honkDue && !follower.isPaused)
        {
            Honk();
            honkDue = Clock.Now + App.Random("traffic").Between(6, 9);
        }
        return found;
    }

    bool IsIgnored(Presence each) =>
        each.Node.Tag != "Player" && each.Velocity.LengthSquared() < 0.01f && Clock.Now > personSince + Patience;

    public void Honk() => App.Sounds.Play(App.Random("traffic").Happens(0.5f) ? "carHorn" : "carHornShort", 0.5f, at: Node.WorldPosition);
}

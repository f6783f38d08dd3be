using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Who waits for whom. A chain that ends at a pump or at a person is an ordinary queue; one that closes to a circle would last for ever,
/// and is opened.
/// </summary>
public sealed class WaitForGraph(TrafficRules rules) : Component
{
    const double LookEvery = 0.5;
    const double CircleTime = 1.5, StuckTime = 30, PassTime = 6;
    const float BacksUp = 4;
    const double RestTime = 2 + BacksUp / PathFollower.BackingPace;
    const double MeetsAgain = 15;
    const float LongestThatBacks = 6; // not the tanker

    /// <summary>A vehicle that stands though it wants to go on.</summary>
    sealed class Waiter(double since)
    {
        /// <summary>Time in an ordinary queue does not count.</summary>
        public double since = since;
        public double? circledSince;
        public int mark;
    }

    readonly Dictionary<CarFront, Waiter> waiters = [];
    readonly List<CarFront> circle = [];

    /// <summary>How many jams had to be opened so far, and the longest time a vehicle stood without need.</summary>
    public int Circles { get; private set; }
    public double LongestWait { get; private set; }

    protected override void Started() => Node.Every(LookEvery, Untangle);

    static CarFront? HeldBy(CarFront vehicle) => vehicle.WaitsForPerson ? null : vehicle.Blocker ?? vehicle.Claims.Denier;
    static bool Waits(CarFront vehicle) =>
        vehicle is { Node.IsActive: true, WaitsForPerson: false, Follower: { IsStanding: true, IsDriving: true, IsBacking: false } };

    void Untangle()
    {
        foreach (var (vehicle, waiter) in waiters)
        {
            waiter.mark = 0;
            if (!Waits(vehicle))
                waiters.Remove(vehicle);
        }
        var vehicles = rules.Vehicles;
        for (var i = 0; i < vehicles.Count; i++)
        {
            if (Waits(vehicles[i]) && !waiters.ContainsKey(vehicles[i]))
                waiters.Add(vehicles[i], new(Clock.Now));
        }
        for (var i = 0; i < vehicles.Count; i++)
        {
            if (FindCircle(vehicles[i], i + 1))
                Open();
            if (!waiters.TryGetValue(vehicles[i], out var waiter))
                continue;
            if (LeadsToService(vehicles[i]))
                waiter.since = Clock.Now;
            else
                FreeStuck(vehicles[i], Clock.Now - waiter.since);
        }
    }

    /// <summary>Each vehicle is held by one at most, so whoever follows them meets a circle again at its first member.</summary>
    bool FindCircle(CarFront start, int mark)
    {
        for (var at = start; at != null && waiters.TryGetValue(at, out var waiter); at = HeldBy(at))
        {
            if (waiter.mark == 0)
            {
                waiter.mark = mark;
                continue;
            }
            if (waiter.mark != mark)
                return false;
            circle.Clear();
            for (var member = at; !circle.Contains(member); member = HeldBy(member)!)
                circle.Add(member);
            return true;
        }
        return false;
    }

    void Open()
    {
        foreach (var member in circle)
            waiters[member].circledSince ??= Clock.Now;
        if (circle.Exists(member => Clock.Now < waiters[member].circledSince + CircleTime))
            return;
        Circles++;
        if (circle.Find(member => member.Blocker == null) is { } atCrossing)
            atCrossing.Claims.LetThrough();
        // Backing up helped nobody if they meet again right after.
        else if (!circle.Exists(member => Clock.Now < member.Claims.restsUntil + MeetsAgain) && circle.Find(HasRoomBehind) is { } last)
        {
            last.Claims.Release();
            last.Claims.restsUntil = Clock.Now + RestTime;
            last.Follower.BackTo(last.Follower.distanceTravelled - BacksUp);
        }
        else
            DriveThrough(circle.MaxBy(Hiddenness)!);
        foreach (var member in circle)
            waiters[member].circledSince = null;
    }

    bool HasRoomBehind(CarFront vehicle) =>
        vehicle.Follower is { Length: <= LongestThatBacks } follower && follower.distanceTravelled > follower.Length + BacksUp
        && rules.HasRoom(vehicle, follower.distanceTravelled - BacksUp) && rules.HasRoom(vehicle, follower.distanceTravelled - BacksUp / 2);

    /// <summary>Best is one whose trick nobody sees, then the farthest.</summary>
    (bool, float) Hiddenness(CarFront vehicle) => (!vehicle.Follower.IsSeenAt(vehicle.Follower.distanceTravelled),
        Vector3.Distance(vehicle.Node.WorldPosition, App.Look.Camera.Place));

    void DriveThrough(CarFront vehicle) => vehicle.Pass(vehicle.Blocker!, PassTime);

    bool LeadsToService(CarFront vehicle)
    {
        var at = HeldBy(vehicle);
        for (var steps = 0; at != null && steps < rules.Vehicles.Count; steps++, at = HeldBy(at))
        {
            if (!at.Follower.IsDriving || at.WaitsForPerson)
                return true;
        }
        return false;
    }

    /// <summary>The last guard, for a wait that no circle explains.</summary>
    void FreeStuck(CarFront vehicle, double waited)
    {
        LongestWait = Math.Max(LongestWait, waited);
        if (waited < StuckTime)
            return;
        Circles++;
        if (vehicle.Blocker == null)
            vehicle.Claims.LetThrough();
        else
            DriveThrough(vehicle);
    }
}

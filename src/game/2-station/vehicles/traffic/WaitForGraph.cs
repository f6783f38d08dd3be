using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Finds vehicles that wait for each other, and frees them. A chain of waiting vehicles that ends at a pump or at a person is an
/// ordinary queue. A cycle would last for ever, so this component breaks it.
/// </summary>
public sealed class WaitForGraph(TrafficRules rules) : Component
{
    const double LookEvery = 0.5; // times are in seconds, distances in metres
    const double CycleTime = 1.5, StuckTime = 30, PassTime = 6;
    const float BackUpDistance = 4;
    const double RestTime = 2 + BackUpDistance / PathFollower.BackingPace;
    const double RetryAfter = 15;
    const float LongestThatBacksUp = 6; // metres; the tanker is too long to back up

    /// <summary>A vehicle that stands still but wants to drive on.</summary>
    sealed class Waiter(double since)
    {
        /// <summary>When the wait began. Time in an ordinary queue doesn't count.</summary>
        public double since = since;
        public double? inCycleSince;
        /// <summary>The number of the search that reached this vehicle, or 0.</summary>
        public int mark;
    }

    readonly Dictionary<CarFront, Waiter> waiters = [];
    readonly List<CarFront> cycle = [];

    /// <summary>How many jams this component has resolved.</summary>
    public int JamsResolved { get; private set; }
    /// <summary>The longest time that a vehicle stood without a good reason, in seconds.</summary>
    public double LongestWait { get; private set; }

    protected override void Started() => Node.Every(LookEvery, ResolveJams);

    static CarFront? WaitsFor(CarFront vehicle) => vehicle.WaitsForPerson ? null : vehicle.Blocker ?? vehicle.Claims.YieldsTo;
    static bool IsWaiting(CarFront vehicle) =>
        vehicle is { Node.IsActive: true, WaitsForPerson: false, Follower: { IsStanding: true, IsDriving: true, IsBacking: false } };

    void ResolveJams()
    {
        foreach (var (vehicle, waiter) in waiters)
        {
            waiter.mark = 0;
            if (!IsWaiting(vehicle))
                waiters.Remove(vehicle);
        }
        var vehicles = rules.Vehicles;
        for (var i = 0; i < vehicles.Count; i++)
        {
            if (IsWaiting(vehicles[i]) && !waiters.ContainsKey(vehicles[i]))
                waiters.Add(vehicles[i], new(Clock.Now));
        }
        for (var i = 0; i < vehicles.Count; i++)
        {
            if (FindCycle(vehicles[i], i + 1))
                BreakCycle();
            if (!waiters.TryGetValue(vehicles[i], out var waiter))
                continue;
            if (LeadsToService(vehicles[i]))
                waiter.since = Clock.Now;
            else
                FreeStuck(vehicles[i], Clock.Now - waiter.since);
        }
    }

    /// <summary>
    /// Looks for a cycle by going from each waiting vehicle to the one it waits for. If there is one, its members are in
    /// <see cref="cycle"/>.
    /// </summary>
    bool FindCycle(CarFront start, int mark)
    {
        for (var at = start; at != null && waiters.TryGetValue(at, out var waiter); at = WaitsFor(at))
        {
            if (waiter.mark == 0)
            {
                waiter.mark = mark;
                continue;
            }
            if (waiter.mark != mark)
                return false;
            cycle.Clear();
            for (var member = at; !cycle.Contains(member); member = WaitsFor(member)!)
                cycle.Add(member);
            return true;
        }
        return false;
    }

    void BreakCycle()
    {
        foreach (var member in cycle)
            waiters[member].inCycleSince ??= Clock.Now;
        if (cycle.Exists(member => Clock.Now < waiters[member].inCycleSince + CycleTime))
            return;
        JamsResolved++;
        if (cycle.Find(member => member.Blocker == null) is { } atCrossing)
            atCrossing.Claims.LetThrough();
        // Backing up is pointless if it was tried a moment ago and they are stuck again.
        else if (!cycle.Exists(member => Clock.Now < member.Claims.restsUntil + RetryAfter) && cycle.Find(HasRoomBehind) is { } last)
        {
            last.Claims.Release();
            last.Claims.restsUntil = Clock.Now + RestTime;
            last.Follower.BackTo(last.Follower.distanceTravelled - BackUpDistance);
        }
        else
            DriveThrough(cycle.MaxBy(Hiddenness)!);
        foreach (var member in cycle)
            waiters[member].inCycleSince = null;
    }

    bool HasRoomBehind(CarFront vehicle) =>
        vehicle.Follower is { Length: <= LongestThatBacksUp } follower && follower.distanceTravelled > follower.Length + BackUpDistance
        && rules.HasRoom(vehicle, follower.distanceTravelled - BackUpDistance)
        && rules.HasRoom(vehicle, follower.distanceTravelled - BackUpDistance / 2);

    /// <summary>Highest for vehicles that the player doesn't see, then for those furthest away.</summary>
    (bool, float) Hiddenness(CarFront vehicle) => (!vehicle.Follower.IsSeenAt(vehicle.Follower.distanceTravelled),
        Vector3.Distance(vehicle.Node.WorldPosition, App.Look.Camera.Place));

    void DriveThrough(CarFront vehicle) => vehicle.Pass(vehicle.Blocker!, PassTime);

    bool LeadsToService(CarFront vehicle)
    {
        var at = WaitsFor(vehicle);
        for (var steps = 0; at != null && steps < rules.Vehicles.Count; steps++, at = WaitsFor(at))
        {
            if (!at.Follower.IsDriving || at.WaitsForPerson)
                return true;
        }
        return false;
    }

    /// <summary>Frees a vehicle that has waited very long, although it is in no cycle. This is the last resort.</summary>
    void FreeStuck(CarFront vehicle, double waited)
    {
        LongestWait = Math.Max(LongestWait, waited);
        if (waited < StuckTime)
            return;
        JamsResolved++;
        if (vehicle.Blocker == null)
            vehicle.Claims.LetThrough();
        else
            DriveThrough(vehicle);
    }
}

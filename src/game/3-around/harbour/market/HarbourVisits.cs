/*
 * Update waits for nextVisitAt and calls Send, which claims a berth and starts Visit as a
 * coroutine. Visit sails the boat in, runs one GoAshore per crew member side by side and casts off
 * once they have all ended. GoAshore hands its person over to HarbourShopper and waits until that
 * shopper's node is destroyed. What Send claims, the berth and the place in Count, Visit gives
 * back as its last step.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends a boat to a free berth now and then, as long as there is something to buy. Its crew goes ashore to shop.</summary>
/// <param name="berths">See <see cref="BerthTrip"/>.</param>
public sealed class HarbourVisits(HarbourShopper.Ways ways, IEnumerable<Spot> berths) : Component
{
    const float FirstAfter = 6, visitGapMin = 25, visitGapMax = 45, RetrySend = 0.5f;
    const float SecondPersonChance = 0.45f;
    const float FirstLandsAfter = 1.2f, NextLandsAfter = 1.8f, LandingGap = 0.6f;
    const float BoatFloorY = StraitBoat.WaterY + 0.25f;

    readonly List<Spot> free = [.. berths];
    double nextVisitAt;
    bool isArriving;

    /// <summary>The number of boats that are on their way in or at a berth.</summary>
    public int Count { get; private set; }
    Chance Chance => App.Random("harbour");

    /// <summary>
    /// isArriving keeps a second boat from sailing in at the same time. Boats already at a berth
    /// don't block a new one.
    /// </summary>
    bool MaySend => !isArriving && free.Count > 0 && The.Day.IsRunning && !CarManager.VisitsHeld.Any
        && !PlayerVisit.IsVisiting && HarbourMarket.Stock.IsHaveProduct();

    protected override void Started() => nextVisitAt = Clock.Now + FirstAfter;

    protected override void Update()
    {
        if (Clock.Now < nextVisitAt)
            return;
        // A refused visit is tried again after half a second, not after a whole gap of 25 to 45
        // seconds.
        nextVisitAt = Clock.Now + (Send() ? Chance.Between(visitGapMin, visitGapMax) : RetrySend);
    }

    /// <summary>Sends a boat. Returns false if none can come now.</summary>
    public bool Send()
    {
        if (!MaySend)
            return false;
        var berth = Chance.Pick(free);
        // Taken off the list before Visit starts, so that a later Send can't pick the same berth.
        free.Remove(berth);
        (isArriving, Count) = (true, Count + 1);
        Run(Visit(berth));
        return true;
    }

    IEnumerator<Wait> Visit(Spot berth)
    {
        var boat = StraitBoat.Make(Chance.Pick(BoatKind.Callers));
        var trip = boat.Add(new BerthTrip(berth));
        Node.Add(boat.Node);
        var first = BoatCrew.RandomLook();
        int[] looks = Chance.Happens(SecondPersonChance) ? [first, BoatCrew.RandomLook(first)] : [first];
        foreach (var (seat, look) in looks.Index())
            boat.Crew.Board(seat, look);

        yield return Wait.For(trip.SailIn());
        isArriving = false;
        // ToList runs the query here, once, so the errands start together and the wait below
        // checks those same ones.
        var errands = looks.Select((look, seat) => Run(GoAshore(boat, seat, look, trip.Slip))).ToList();
        yield return Wait.Until(() => errands.TrueForAll(static errand => errand.IsDone));
        yield return Wait.For(trip.CastOff());
        free.Add(berth);
        Count--;
    }

    IEnumerator<Wait> GoAshore(StraitBoat boat, int seat, int look, Vector3 slip)
    {
        yield return Wait.Seconds(FirstLandsAfter + NextLandsAfter * seat);
        boat.Crew.Show(seat, false);
        // Seat 0 lands 0.3 before the slip along Z and seat 1 lands 0.3 past it. The seat is
        // passed as a function because the shopper asks for its position again when leaping back.
        var shopper = HarbourShopper.Land(look, ways, slip + Vector3.UnitZ * ((seat - 0.5f) * LandingGap),
            () => boat.Crew.Place(seat).Flat(BoatFloorY));
        yield return Wait.Until(() => shopper.IsDestroyed);
        boat.Crew.Show(seat, true);
    }
}

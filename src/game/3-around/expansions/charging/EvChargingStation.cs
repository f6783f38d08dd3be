using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The charging lot: it calls a car for every free bay, and lets one at a time back in or pull out.</summary>
/// <param name="lane">The piece of street before the bays.</param>
public sealed class EvChargingStation(Road approach, EvChargingBay[] bays, Box lane) : RoadService(approach)
{
    public const int Bays = 4;
    public const float price = 24, chargeSeconds = 18;
    const float customerGapMin = 7, customerGapMax = 16;
    const float LastCustomerBefore = 40; // seconds before closing time; a visit takes a minute, twice as long as at a pump

    public readonly EvChargingBay[] bays = bays;
    public EvChargingWorker attendant = null!;
    internal readonly List<EvChargingCar> visits = [];

    readonly float waitingLine = approach.curve.Nearest(lane.Centre with { Z = lane.Least.Z });
    double nextCustomerAt;

    /// <summary>Null until the lot is owned.</summary>
    public static EvChargingStation? Active => ActiveSet<EvChargingStation>.First();

    /// <summary>Charges that were paid for since the game was started.</summary>
    public int Charges { get; private set; }
    EvChargingBay? NextFreeBay => Array.FindLast(bays, static bay => bay.IsFree);

    public override bool IsDue => Clock.Now >= nextCustomerAt && HasRoom && The.Day.HasTimeFor(LastCustomerBefore);
    public override bool HasRoom => NextFreeBay != null;
    /// <summary>Everybody stops here first, unless the lane is his already.</summary>
    public override float StopDistance => waitingLine;
    public override string[] Templates => ElectricCarSet.templates;

    protected override void Enabled()
    {
        base.Enabled();
        ActiveSet<EvChargingStation>.Add(this);
        foreach (var bay in bays)
            bay.path.Node.Active = true;
    }

    protected override void Disabled()
    {
        base.Disabled();
        ActiveSet<EvChargingStation>.Remove(this);
    }

    protected override void Started()
    {
        // No charge outlasts a restart. Those who stood in the bays leave, one after the other.
        foreach (var car in The.Traffic.Cars)
        {
            if (Array.Find(bays, bay => bay.path == car.pathFollower.road) is { } bay && !bay.IsLeftAt(car.pathFollower.distanceTravelled))
                car.Node.Add(new EvChargingCar(car, this, bay));
        }
    }

    public override void Prepare(Car car)
    {
        if (NextFreeBay is { } bay)
            bay.Current = car.Node.Add(new EvChargingCar(car, this, bay));
        else
            car.Leave();
        nextCustomerAt = Clock.Now + App.Random("charging").Between(customerGapMin, customerGapMax);
    }

    /// <summary>Whoever had not reached the lot yet still comes.</summary>
    public override void Restore(Car car, SavedTraffic.SavedCar saved)
    {
        if (car.pathFollower.distanceTravelled <= waitingLine && HasRoom)
            Prepare(car);
    }

    /// <summary>Those who want to leave go first, and nobody jumps the queue.</summary>
    internal bool MayEnter(EvChargingCar visit)
    {
        foreach (var other in visits)
        {
            if (other != visit && (other.HasLane || other.WaitsToLeave ||
                other.phase == EvChargingCar.Phase.Arriving && other.Distance > visit.Distance))
                return false;
        }
        return true;
    }

    /// <summary>Nobody manoeuvres, and nobody drives past its bay.</summary>
    internal bool MayLeave(EvChargingCar visit)
    {
        if (visits.Exists(static other => other.HasLane))
            return false;
        var cars = The.Traffic.Cars;
        for (var i = 0; i < cars.Count; i++)
        {
            if (cars[i] != visit.Car && cars[i].isLeaving && !cars[i].pathFollower.isPaused && lane.Holds(cars[i].Node.Position))
                return false;
        }
        return true;
    }

    /// <summary>The money, the star and the car's paid bill are one write.</summary>
    internal void Collect(Car car, Vector3 position, bool byPlayer)
    {
        using (StationPreferenceBatch.Begin())
        {
            CheckoutCounter.Book(Money.Cents(price), position, showUI: false, flight: false);
            Deeds.Tell(new VehicleFilled());
            The.Traffic.MarkPaid(car);
        }
        Charges++;
        if (!byPlayer)
            return;
        SoundManager.PlayPaymentChime(position);
        Vibrations.Soft();
    }
}

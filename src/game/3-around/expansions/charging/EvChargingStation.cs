using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The charging lot. It calls a car for every free bay, and lets only one car at a time reverse in or pull out.</summary>
/// <param name="lane">The part of the street in front of the bays.</param>
public sealed class EvChargingStation(Road approach, EvChargingBay[] bays, Box lane) : RoadService(approach)
{
    public const int Bays = 4;
    public const float price = 24, chargeSeconds = 18;
    const float customerGapMin = 7, customerGapMax = 16;
    // Seconds before closing time. A visit takes a minute, twice as long as at a pump, so the last customer has to come earlier.
    const float LastCustomerBefore = 40;

    public readonly EvChargingBay[] bays = bays;
    public EvChargingWorker attendant = null!;
    internal readonly List<EvChargingCar> visits = [];

    readonly float waitingLine = approach.curve.Nearest(lane.Centre with { Z = lane.Least.Z });
    double nextCustomerAt;

    /// <summary>Null until the lot is owned.</summary>
    public static EvChargingStation? Active => ActiveSet<EvChargingStation>.First();

    /// <summary>The number of cars that have paid for a charge since the game was started.</summary>
    public int Charges { get; private set; }
    EvChargingBay? NextFreeBay => Array.FindLast(bays, static bay => bay.IsFree);

    public override bool IsDue => Clock.Now >= nextCustomerAt && HasRoom && The.Day.HasTimeFor(LastCustomerBefore);
    public override bool HasRoom => NextFreeBay != null;
    /// <summary>All cars stop here first, unless it is already their turn to manoeuvre.</summary>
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
        // Charging doesn't continue after a restart. Cars that stood in the bays leave one after the other.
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

    /// <summary>Cars that had not reached the lot yet still come to charge.</summary>
    public override void Restore(Car car, SavedTraffic.SavedCar saved)
    {
        if (car.pathFollower.distanceTravelled <= waitingLine && HasRoom)
            Prepare(car);
    }

    /// <summary>True if this car may begin to manoeuvre. Cars that want to leave and cars further ahead go first.</summary>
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

    /// <summary>True if no other car is manoeuvring and no leaving car is driving past the bays.</summary>
    internal bool MayLeave(EvChargingCar visit)
    {
        if (visits.Exists(static other => other.HasLane))
            return false;
        var cars = The.Traffic.Cars;
        for (var i = 0; i < cars.Count; i++)
        {
            if (cars[i] != visit.Car && cars[i].isLeaving && !cars[i].pathFollower.isPaused && lane.Contains(cars[i].Node.Position))
                return false;
        }
        return true;
    }

    /// <summary>Takes the money for a charge. The money, the star and the note that the car has paid are saved in a single write.</summary>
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

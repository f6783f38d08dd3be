using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The wash bay. It serves one muddy car at a time, which pays once it is foamed and rinsed.</summary>
public sealed class CarWash(Road route) : RoadService(route)
{
    public const float price = 18;
    const float FoamSeconds = 5, RinseSeconds = 5;
    const double DepartDelay = 1.2;
    const float CustomerGapMin = 6, CustomerGapMax = 16;

    readonly Dictionary<string, CarHull> hulls = [];
    CarWashCar? held;
    double nextCustomerAt;
    bool playerSprayed;

    /// <summary>Null until the player buys the car wash.</summary>
    public static CarWash? Active => ActiveSet<CarWash>.First();

    public CarWashWand foamGun = null!, waterGun = null!;
    public CarWashSprayZone sprayZone = null!;
    public CarWashWorker washer = null!;

    /// <summary>The car that stands in the bay, until it drives off.</summary>
    public CarWashCar? Current => held is { IsLive: true, Car.pathFollower.isPaused: true } ? held : null;
    /// <summary>The number of cars that have paid for a wash since the game was started.</summary>
    public int Washes { get; private set; }
    /// <summary>Raised when the car is covered in foam, and again when it is clean.</summary>
    public Signal<CarWashCar> StageReached { get; } = new();

    public Vector3 CarCenter => route.curve.PlaceAt(StopDistance);
    public bool CanSpray => Current is { AwaitsService: true };
    public CarWashWand? GunNeeded => !CanSpray ? null : Current!.stage == CarWashCar.Stage.Dirty ? foamGun : waterGun;
    /// <summary>The car in the bay, as long as nobody holds the gun that it needs.</summary>
    public Car? WaitingCar => GunNeeded is { InUse: false } ? Current!.Car : null;

    public override bool IsDue => HasRoom && Clock.Now >= nextCustomerAt;
    /// <summary>All cars except the convertible, because its roof is open.</summary>
    public override string[] Templates { get; } = [.. CarManager.templates.Where(template => template != "convertible")];

    protected override void Enabled()
    {
        base.Enabled();
        ActiveSet<CarWash>.Add(this);
        route.KeepPeopleOff(StopDistance);
    }

    protected override void Disabled()
    {
        base.Disabled();
        ActiveSet<CarWash>.Remove(this);
    }

    public override void Prepare(Car car) => Begin(car, CarWashCar.Stage.Dirty, 0, 0);

    // Only the ledger says whether a car has paid, because it is written together with the money. Cars that have paid don't come here, so
    // this one still has to be finished, whatever stage was saved.
    public override void Restore(Car car, SavedTraffic.SavedCar saved)
    {
        if (saved.washStage == (int)CarWashCar.Stage.Dirty)
            Begin(car, CarWashCar.Stage.Dirty, Math.Clamp(saved.washFoam, 0, 1), 0);
        else
            Begin(car, CarWashCar.Stage.Foamed, 1, Math.Clamp(saved.washRinse, 0, 1));
    }

    void Begin(Car car, CarWashCar.Stage stage, float foam, float rinse)
    {
        if (!hulls.TryGetValue(car.template, out var hull))
            hulls[car.template] = hull = new(car);
        car.Node.Add(new CarWashCar(car, this, hull) { stage = stage, foam = foam, rinse = rinse });
        nextCustomerAt = Clock.Now + App.Random("wash").Between(CustomerGapMin, CustomerGapMax);
    }

    internal void Accept(CarWashCar visit)
    {
        (held, playerSprayed) = (visit, false);
        The.Traffic.SaveTraffic();
    }

    public bool Wants(CarWashWand gun) => GunNeeded == gun;

    /// <summary>Call this in every frame in which somebody sprays. A gun that the car doesn't need has no effect.</summary>
    public void Spray(CarWashWand gun, float seconds)
    {
        if (!Wants(gun) || seconds <= 0)
            return;
        var visit = Current!;
        gun.spray.Spray(visit);
        playerSprayed |= gun.IsCarried;
        if (gun.foam)
            visit.foam = MathF.Min(visit.foam + seconds / FoamSeconds, 1);
        else
            visit.rinse = MathF.Min(visit.rinse + seconds / RinseSeconds, 1);
        if ((gun.foam ? visit.foam : visit.rinse) < 1)
            return;
        visit.stage = gun.foam ? CarWashCar.Stage.Foamed : CarWashCar.Stage.Clean;
        if (gun.foam)
            The.Traffic.SaveTraffic();
        else
            Complete(visit);
        StageReached.Raise(visit);
    }

    void Complete(CarWashCar visit)
    {
        using var _ = StationPreferenceBatch.Begin();
        CheckoutCounter.Book(Money.Cents(price), visit.Node.WorldPosition + new Vector3(0, 1.4f, 0), playerSprayed, playerSprayed);
        The.Traffic.MarkPaid(visit.Car);
        Deeds.Tell(new CarWashed());
        Washes++;
        Vibrations.Soft();
        visit.After(DepartDelay, visit.Car.Leave);
    }
}

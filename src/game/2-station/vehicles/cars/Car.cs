using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car with its driver. A customer's car stops at a pump, is filled, and leaves once the driver has paid.</summary>
public sealed class Car : Component
{
    const double FirstLitreAfter = 1.1, LitreTime = 0.5;
    const double OpensDoorAfter = 0.2, LeavesAfter = 0.6;
    const float FreesPumpAfter = 3; // metres

    /// <summary>While held for a car, it fills at double speed, because the player has to wait for it.</summary>
    public static readonly Holds<Car> FillsFast = Game.Holds<Car>();

    readonly DriverSeat seat;
    Routine? doing;

    public PathFollower pathFollower { get; }
    public CarFront carFront { get; }
    /// <summary>Null for passing and electric cars.</summary>
    public CarFuelPlace? fuelPlace { get; private set; }
    /// <summary>The figure at the wheel. Hidden while the driver is outside.</summary>
    public Node customer => seat.Figure;
    /// <summary>Where the driver stands after getting out.</summary>
    public Vector3 customerPosition => seat.Exit;

    public readonly string template;
    /// <summary>The driver's look: an index into <see cref="Townspeople.Looks"/>.</summary>
    public readonly int driverIndex;
    /// <summary>True for a passing car, which never becomes a customer.</summary>
    public readonly bool IsAmbientTraffic;
    /// <summary>Identifies a customer's car in the <see cref="TrafficLedger"/>.</summary>
    public int id;
    public int paint;

    /// <summary>Why the car came, if not for fuel.</summary>
    public CarVisit? visit;
    /// <summary>Litres. 0 if the car came for something else.</summary>
    public int needFuelAmount;
    public int currentFuelAmount;
    public bool isFuelFull => needFuelAmount > 0 && currentFuelAmount >= needFuelAmount;
    /// <summary>Dollars per litre. Fixed when the filling begins, so that the driver pays what the pump shows.</summary>
    public float unitPrice;
    /// <summary>What the driver owes, in cents.</summary>
    public int Bill => (int)Math.Round((decimal)unitPrice * currentFuelAmount * 100, MidpointRounding.ToEven);

    /// <summary>The pump where the car stopped. Null before it gets there.</summary>
    public Pump? lastPump { get; private set; }
    /// <summary>The driver while they are outside the car.</summary>
    public CustomerAI? driver;
    /// <summary>True once the car owes nothing and is free to leave.</summary>
    public bool isLeaving { get; private set; }

    bool NeedsFuel => !isLeaving && currentFuelAmount < needFuelAmount;
    /// <summary>True if the car is at a pump and not full yet.</summary>
    public bool WantsFuel => lastPump != null && NeedsFuel;
    public bool AwaitsService => visit?.AwaitsService ?? (NeedsFuel || lastPump != null && !isLeaving);

    Car(Node node, string template, int driverIndex, bool passing)
    {
        this.template = template;
        this.driverIndex = driverIndex;
        IsAmbientTraffic = passing;
        pathFollower = node.Get<PathFollower>()!;
        carFront = node.Get<CarFront>()!;
        seat = node.Get<DriverSeat>()!;
        pathFollower.right = passing ? Right.Street : Right.Entering;
        pathFollower.Arrived.Add(ReachStop);
        pathFollower.TripEnded.Add(node.Destroy);
    }

    public static Car Make(string template, int driverIndex, bool passing)
    {
        var node = Vehicle.Make($"car_{template}", $"person_{Townspeople.Looks[driverIndex]}");
        node.Name = template;
        node.Part("Symbol").Active = false;
        node.Find("Window")?.Active = false;
        var car = node.Add(new Car(node, template, driverIndex, passing));
        if (passing)
            return car;
        if (!ElectricCarSet.templates.Contains(template))
            car.fuelPlace = CarFuelPlace.Make(car);
        node.Add(new WaitingCar(car));
        return car;
    }

    // When the scene closes, customers stay in the ledger, so that they are back at the next start.
    protected override void Destroyed()
    {
        if (Scene.IsClosing)
            return;
        FreePump();
        The.Traffic.Remove(this);
    }

    // The nozzle belongs to the pump. It has to leave the car before the car's nodes are destroyed.
    protected override void Disabled()
    {
        if (!Scene.IsClosing)
            fuelPlace?.ReleaseNozzle();
    }

    protected override void Update()
    {
        if (pathFollower.distanceTravelled > lastPump?.carSpot + FreesPumpAfter)
            FreePump();
    }

    void FreePump()
    {
        if (lastPump?.currentCar == this)
            lastPump.currentCar = null;
    }

    /// <summary>Starts the car's next routine. This stops the previous one, because a car does one thing at a time.</summary>
    void Begin(IEnumerator<Wait> steps)
    {
        doing?.Stop();
        doing = Run(steps);
    }

    void ReachStop()
    {
        visit?.Arrive();
        if (The.Traffic.PumpOn(pathFollower.road!) is not { } pump)
            return;
        (lastPump, pump.currentCar) = (pump, this);
        if (isFuelFull)
            Begin(GoToPay());
        else
            fuelPlace!.Open();
        The.Traffic.SaveTraffic();
    }

    /// <summary>Called when a nozzle has been plugged in.</summary>
    internal void BeginFilling()
    {
        if (currentFuelAmount == 0)
            unitPrice = FuelManager.GetFuelUnitPrice();
        The.Traffic.SaveTraffic();
        Begin(Fill(fuelPlace!.gasPomp!));
    }

    IEnumerator<Wait> Fill(GasPomp nozzle)
    {
        var fuel = The.Fuel;
        yield return Wait.Seconds(FirstLitreAfter);
        while (!isFuelFull)
        {
            if (!nozzle.IsPluggedIn)
                yield break;
            nozzle.Flows = fuel.IsHaveFuel;
            if (fuel.IsHaveFuel)
            {
                // The litre leaves the tanks and enters the ledger in one write, so it can't be lost or doubled.
                fuel.DecreaseFuel();
                currentFuelAmount++;
                The.Traffic.WriteLedger();
            }
            yield return Wait.Seconds(FillsFast.On(this) ? LitreTime / 2 : LitreTime);
        }
        Deeds.Tell(new VehicleFilled());
        yield return Wait.For(GoToPay());
    }

    IEnumerator<Wait> GoToPay()
    {
        fuelPlace!.Close();
        yield return Wait.Seconds(OpensDoorAfter);
        yield return Wait.For(seat.GetOut());
        SpawnDriver(customerPosition, customer.WorldRotation);
    }

    /// <summary>Puts the driver straight into the queue at the counter, where they were when the game was closed.</summary>
    internal void StandInLine()
    {
        doing?.Stop();
        customer.Active = false;
        var place = lastPump!.paymentLine.GetLinePosition(lastPump.paymentLine.CustomerCount + 1);
        SpawnDriver(place, Geometry.Turn((lastPump.counter.Node.WorldPosition - place).Yaw()));
    }

    void SpawnDriver(Vector3 place, Quaternion turn)
    {
        The.Customers.SpawnCustomerWithIndexForGas(place, this, driverIndex);
        driver!.Node.WorldRotation = turn;
        The.Traffic.SaveTraffic();
    }

    /// <summary>Ends the filling early. The driver pays for the fuel they got, or leaves if they got none.</summary>
    internal void TakeWhatThereIs()
    {
        if (!NeedsFuel)
            return;
        if (currentFuelAmount == 0)
            Leave();
        else
        {
            needFuelAmount = currentFuelAmount;
            if (lastPump != null)
                Begin(GoToPay());
        }
    }

    /// <summary>Marks the bill as paid, without saving it. Use <see cref="CarManager.MarkPaid"/> to do both.</summary>
    internal void Settle() => isLeaving = true;

    /// <summary>Lets the driver get in and drive off. If they haven't paid yet, they get out again.</summary>
    public void DriverIsBack()
    {
        var walker = driver!.Node;
        driver = null;
        var from = Geometry.FlatDistance(walker.WorldPosition, customerPosition) < 1 ? walker.WorldPosition : customerPosition;
        Begin(GetIn(from, walker.WorldRotation));
    }

    IEnumerator<Wait> GetIn(Vector3 place, Quaternion turn)
    {
        yield return Wait.For(seat.GetIn(place, turn));
        yield return Wait.Seconds(LeavesAfter);
        if (isLeaving)
            DriveOff();
        else
            yield return Wait.For(GoToPay());
    }

    /// <summary>Makes the car drive off at once, even if it was being served. It owes nothing any more.</summary>
    public void Leave()
    {
        driver.Alive()?.Close();
        doing?.Stop();
        fuelPlace?.Close();
        seat.Sit();
        The.Traffic.MarkPaid(this);
        DriveOff();
    }

    void DriveOff()
    {
        pathFollower.right = Right.Leaving;
        pathFollower.stop = null;
        pathFollower.isPaused = false;
    }
}

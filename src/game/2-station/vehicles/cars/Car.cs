using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car with somebody at its wheel. A customer's car stops at a pump, is filled, and leaves once the driver has paid.</summary>
public sealed class Car : Component
{
    const double FirstLitreAfter = 1.1, LitreTime = 0.5;
    const double OpensDoorAfter = 0.2, LeavesAfter = 0.6;
    const float FreesPumpAfter = 3; // metres

    /// <summary>The player watches these cars being filled, and should not get bored.</summary>
    public static readonly Holds<Car> FillsFast = Game.Holds<Car>();

    readonly DriverSeat seat;
    Routine? doing;

    public PathFollower pathFollower { get; }
    public CarFront carFront { get; }
    /// <summary>Passing and electric cars have none.</summary>
    public CarFuelPlace? fuelPlace { get; private set; }
    /// <summary>The figure at the wheel; hidden while the driver is out.</summary>
    public Node customer => seat.Figure;
    /// <summary>Where the driver stands when he has got out.</summary>
    public Vector3 customerPosition => seat.Exit;

    public readonly string template;
    /// <summary>Which of the townspeople drives.</summary>
    public readonly int driverIndex;
    /// <summary>Never a customer.</summary>
    public readonly bool IsAmbientTraffic;
    /// <summary>A customer's number in the ledger.</summary>
    public int id;
    public int paint;

    /// <summary>What the car wants instead of fuel.</summary>
    public CarVisit? visit;
    /// <summary>0 for whoever wants something else.</summary>
    public int needFuelAmount;
    public int currentFuelAmount;
    public bool isFuelFull => needFuelAmount > 0 && currentFuelAmount >= needFuelAmount;
    /// <summary>Fixed when the nozzle goes in: what the pump shows is what he pays.</summary>
    public float unitPrice;
    /// <summary>What the driver owes, in cents.</summary>
    public int Bill => (int)Math.Round((decimal)unitPrice * currentFuelAmount * 100, MidpointRounding.ToEven);

    /// <summary>The pump at which the car stands, or stood on this trip.</summary>
    public Pump? lastPump { get; private set; }
    /// <summary>The driver on foot.</summary>
    public CustomerAI? driver;
    /// <summary>Settled: nothing keeps it here any more.</summary>
    public bool isLeaving { get; private set; }

    bool NeedsFuel => !isLeaving && currentFuelAmount < needFuelAmount;
    /// <summary>It stands at a pump and is not full yet.</summary>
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

    // When the station closes, everybody stays in the books.
    protected override void Destroyed()
    {
        if (Scene.IsClosing)
            return;
        FreePump();
        The.Traffic.Gone(this);
    }

    // Before its parts die with it: the nozzle is not one of them.
    protected override void Disabled()
    {
        if (!Scene.IsClosing)
            fuelPlace?.LetGo();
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

    /// <summary>Begins what the car does next: it does one thing at a time.</summary>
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

    /// <summary>A nozzle went in.</summary>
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
                // Out of the tanks and into the car's account in one write: it can neither be lost nor doubled.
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

    /// <summary>The game was left while the driver waited to pay: he is there again, without a step.</summary>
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

    /// <summary>There will be no more fuel today: the driver pays for what he got, or drives on without.</summary>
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

    /// <summary>The bill is settled.</summary>
    internal void Settle() => isLeaving = true;

    /// <summary>The driver gets in and drives off. Who has not paid yet is sent out again.</summary>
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

    /// <summary>The car drives off, whatever it was about, and owes nothing any more.</summary>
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

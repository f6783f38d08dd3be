using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car with somebody at its wheel. A customer's car stops at a pump, is filled, and leaves once the driver has paid.</summary>
public sealed class Car : Component
{
    const float WheelRadius = 0.41f;
    const double FirstLitreAfter = 1.1, LitreTime = 0.5;
    const double GetsOutAfter = 1, LeavesAfter = 0.6;

    public PathFollower pathFollower { get; }
    public CarFront carFront { get; }
    public CarFuelPlace? fuelPlace { get; private set; }
    /// <summary>The figure at the wheel; hidden while the driver is out.</summary>
    public Node customer { get; }
    /// <summary>Beside the door.</summary>
    public Vector3 customerPosition => Node.Find("Exit")!.WorldPosition;

    public readonly string template;
    /// <summary>Which of the townspeople drives.</summary>
    public readonly int driverIndex;
    /// <summary>Never a customer.</summary>
    public readonly bool IsAmbientTraffic;
    public int paint;

    /// <summary>0 for whoever wants something else.</summary>
    public int needFuelAmount;
    public int currentFuelAmount;
    public bool isFuelFull => needFuelAmount > 0 && currentFuelAmount >= needFuelAmount;
    /// <summary>Fixed when the nozzle goes in: what the pump shows is what he pays.</summary>
    public float unitPrice;
    public int BillInCents => (int)Math.Round((decimal)unitPrice * currentFuelAmount * 100, MidpointRounding.ToEven);

    /// <summary>Where it stands, or stood on this trip.</summary>
    public Pump? lastPump { get; private set; }
    /// <summary>The driver on foot.</summary>
    public CustomerAI? driver;
    /// <summary>Settled: nothing keeps it here any more.</summary>
    public bool isLeaving { get; private set; }

    Routine? filling;

    public bool WantsFuel => lastPump != null && !isLeaving && needFuelAmount > 0 && !isFuelFull;
    public bool AwaitsService => !IsAmbientTraffic && !isLeaving && (lastPump != null || needFuelAmount > 0 && !isFuelFull);

    Car(Node node, string template, int driverIndex, bool passing)
    {
        (this.template, this.driverIndex, IsAmbientTraffic) = (template, driverIndex, passing);
        var solid = node.Find("Solid")!;
        (solid.Layer, solid.Tag) = (Layers.Car, "Car");
        solid.Add(new BoxCollider(Vector3.One));
        pathFollower = node.Add(new PathFollower(solid.Scale.Z, solid.Scale.X) { right = passing ? Right.Street : Right.Entering });
        carFront = node.Add(new CarFront(pathFollower));
        node.Add(new WheelSpinner(pathFollower, WheelRadius));
        node.Add(new CarBody(pathFollower, node.Find("Shadow")!, node.Find("Brake lights")!.Get<MeshView>()!));
        customer = node.Find("Driver")!.Add(Driver.Make(Townspeople.Looks[driverIndex]));
    }

    public static Car Make(string template, int driverIndex, bool passing)
    {
        var node = Game.App.Assets.Model($"car_{template}").Make();
        node.Name = template;
        var car = node.Add(new Car(node, template, driverIndex, passing));
        node.Find("Symbol")!.Active = false;
        if (!passing && node.Find("Filler") != null)
            car.fuelPlace = CarFuelPlace.Make(car);
        return car;
    }

    protected override void Enabled() => CarManager.Instance!.Rules.Add(carFront);

    protected override void Disabled()
    {
        fuelPlace?.LetGo();
        if (lastPump?.currentCar == this)
            lastPump.currentCar = null;
        CarManager.Instance?.Gone(this);
    }

    protected override void Started()
    {
        pathFollower.Arrived += ReachPump;
        pathFollower.TripEnded += Node.Destroy;
    }

    /// <summary>It was here when the game was left.</summary>
    internal void ComeBack(bool atPump)
    {
        pathFollower.stop = CarManager.ServiceStop(pathFollower.road!);
        if (!atPump)
            return;
        pathFollower.MoveTo(pathFollower.stop.Value);
        (pathFollower.stop, pathFollower.isPaused) = (null, true);
        ReachPump();
    }

    void ReachPump()
    {
        lastPump = CarManager.Instance!.PumpOn(pathFollower.road!);
        if (lastPump == null)
            return;
        lastPump.currentCar = this;
        if (WantsFuel)
            fuelPlace!.Open();
        else if (isFuelFull)
            SendDriverOut();
        CarManager.Instance.SaveTraffic();
    }

    /// <summary>A nozzle went in.</summary>
    public void BeginFilling()
    {
        if (currentFuelAmount == 0)
            unitPrice = FuelManager.GetFuelUnitPrice();
        filling = Run(Fill());
    }

    IEnumerator<Wait> Fill()
    {
        yield return Wait.Seconds(FirstLitreAfter);
        var flow = fuelPlace!.Add(new Speaker(App.Assets.Sound("fuelFlow")) { Loops = true, Volume = 0.5f });
        while (!isFuelFull)
        {
            if (FuelManager.Instance!.IsHaveFuel)
            {
                if (!flow.IsPlaying)
                    flow.Play();
                TakeLitre();
            }
            else
                flow.Stop();
            yield return Wait.Seconds(LitreTime);
        }
        flow.Destroy();
        StationTaskProgress.Record(GameTaskTypes.TaskType.FillVehicle, 1);
        GetPaid();
    }

    /// <summary>Out of the tanks and into the car in one write: it can neither be lost nor doubled.</summary>
    void TakeLitre()
    {
        using var _ = StationPreferenceBatch.BeginDeferred();
        FuelManager.Instance!.DecreaseFuel();
        currentFuelAmount++;
        CarManager.Instance!.SaveTraffic();
    }

    void GetPaid()
    {
        fuelPlace!.LetGo();
        fuelPlace.Close();
        After(GetsOutAfter, SendDriverOut);
    }

    void SendDriverOut()
    {
        customer.Active = false;
        CustomerSpawner.Instance!.SpawnCustomerWithIndexForGas(customerPosition, this, driverIndex);
    }

    /// <summary>There will be no more fuel today: he pays for what he got, or drives on without.</summary>
    internal void TakeWhatThereIs()
    {
        if (isLeaving || isFuelFull || needFuelAmount == 0)
            return;
        if (currentFuelAmount == 0)
            Leave();
        else
        {
            needFuelAmount = currentFuelAmount;
            if (filling is not { IsDone: false })
                GetPaid();
        }
    }

    /// <summary>The bill is settled.</summary>
    internal void Settle() => isLeaving = true;

    /// <summary>He gets in and drives off.</summary>
    public void DriverIsBack()
    {
        driver = null;
        customer.Active = true;
        After(LeavesAfter, Leave);
    }

    public void Leave()
    {
        isLeaving = true;
        fuelPlace?.LetGo();
        fuelPlace?.Close();
        (pathFollower.right, pathFollower.stop, pathFollower.isPaused) = (Right.Leaving, null, false);
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>An electric car's visit. The car drives past its bay, reverses in, waits for the plug, charges, pays and leaves.</summary>
public sealed class EvChargingCar(Car car, EvChargingStation station, EvChargingBay bay) : CarVisit(car)
{
    public enum Phase { Arriving, Reversing, Waiting, Charging, Leaving }

    const float reverseSpeed = 2.2f, departDelay = 1;
    const float AsksBefore = 3; // the car asks for its turn this many metres before it would have to brake for the waiting line
    const float OutOfBay = 0.3f;
    const float RoofHeight = 0.8f;

    static readonly ServiceCall forPlug = new("Bolt", 2, IsHorn: true) { Colour = "#18A058" };

    float arrivalLevel;
    bool plugFromPlayer;

    public Phase phase { get; private set; }
    /// <summary>Progress of this charge, from 0 to 1.</summary>
    public float charge { get; private set; }
    /// <summary>How full the battery is, from 0 to 1.</summary>
    public float Level => Geometry.Lerp(arrivalLevel, 1, charge);
    public EvChargePort Port { get; private set; } = null!;
    public EvChargingBay Bay => bay;

    /// <summary>True while it is this car's turn to manoeuvre in front of the bays.</summary>
    internal bool HasLane { get; private set; }
    internal bool WaitsToLeave { get; private set; }
    internal float Distance => Follower.distanceTravelled;

    PathFollower Follower => Car.pathFollower;
    EvChargePlug Plug => bay.charger.plug;

    public override PendingJob? Job => !AwaitsService ? null : new(Node,
        Car.carFront.WaitsForPlayer ? CarFront.StepAside
        : phase == Phase.Charging ? "A car is still charging. Wait for it to finish to end the day."
        : "A car is waiting at the charger. Plug it in to end the day.", RoofHeight);

    public override bool IsLeftToStaff =>
        phase != Phase.Charging && !Plug.IsCarried && !Car.carFront.WaitsForPlayer && station.attendant.IsOnDuty;

    public override ServiceCall? Call(bool calledBefore) => phase == Phase.Waiting && !station.attendant.IsOnDuty ? forPlug : null;
    public override Vector3 PinPoint(ServiceCall call) => (Plug.isHavePomp ? Plug.Node : Port.Node).WorldPosition + new Vector3(0, 0.2f, 0);

    protected override void Created()
    {
        arrivalLevel = App.Random("charging").Between(0.12f, 0.38f);
        Port = EvChargePort.Make(this);
        station.visits.Add(this);
        if (!Car.isLeaving)
            return;
        // This car was leaving when the game ended. If it was already on its way out of the bay, it now blocks the lane, so it goes first.
        HasLane = Follower.road == bay.path && Distance > Follower.Length / 2 + OutOfBay;
        Leave();
    }

    // Unplugs here, before the car's node is destroyed. Otherwise the plug would be destroyed with it.
    protected override void Disabled()
    {
        base.Disabled();
        if (Scene.IsClosing)
            return;
        Unplug();
        bay.Release(this);
        station.visits.Remove(this);
    }

    protected override void Update()
    {
        if (Car.isLeaving && phase != Phase.Leaving)
            Leave(); // somebody sent the car home
        else if (phase == Phase.Arriving && !HasLane && Distance > station.StopDistance - Follower.BrakingDistance - AsksBefore
            && station.MayEnter(this))
        {
            HasLane = true;
            Follower.stop = bay.stopOnApproach;
            Follower.isPaused = false;
        }
        else if (phase == Phase.Charging && (charge = MathF.Min(charge + Clock.Delta / EvChargingStation.chargeSeconds, 1)) == 1)
        {
            station.Collect(Car, Port.Node.WorldPosition + new Vector3(0, 0.6f, 0), plugFromPlayer);
            Leave();
        }
    }

    public override void Arrive()
    {
        if (phase == Phase.Arriving && HasLane)
        {
            Car.carFront.Claims.Release();
            Follower.Follow(bay.path, bay.stopOnPath);
            phase = Phase.Reversing;
            Follower.speed = -reverseSpeed;
            Follower.stop = Follower.Length / 2;
            Follower.isPaused = false;
        }
        else if (phase == Phase.Reversing)
        {
            (phase, HasLane) = (Phase.Waiting, false);
            Port.Open();
        }
        The.Traffic.SaveTraffic();
    }

    internal void PluggedIn(bool byPlayer)
    {
        (phase, plugFromPlayer) = (Phase.Charging, byPlayer);
        Deeds.Tell(new CarPlugged());
    }

    void Unplug()
    {
        if (Plug.Node.IsPartOf(Node))
            Plug.PutBack();
    }

    void Leave()
    {
        phase = Phase.Leaving;
        Unplug();
        if (Follower.road == bay.path)
            Run(Depart());
        else
            GiveUpBay();
    }

    IEnumerator<Wait> Depart()
    {
        Follower.speed = PathFollower.Cruise;
        Follower.stop = null;
        Follower.isPaused = true;
        WaitsToLeave = true;
        yield return Wait.Seconds(departDelay / 2);
        Port.Close();
        yield return Wait.Seconds(departDelay / 2);
        yield return Wait.Until(() => HasLane || station.MayLeave(this));
        (HasLane, WaitsToLeave) = (true, false);
        Car.Leave();
        yield return Wait.Until(() => bay.IsLeftAt(Distance));
        GiveUpBay();
    }

    void GiveUpBay()
    {
        HasLane = false;
        bay.Release(this);
    }
}

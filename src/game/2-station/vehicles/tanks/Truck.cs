using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The tanker: brings ordered fuel, waits beside the tanks until somebody connects its hose, and drives off empty. It has a clock of its
/// own, so it arrives while the player is at the casino. Only during an advert it stands, which could not bring sooner what came meanwhile.
/// </summary>
public sealed class Truck : Component
{
    const string LoadKey = "CurrentFuelOnOrder", StateKey = "Truck.State", RemainingKey = "Truck.Remaining";
    const float TravelTime = 40;
    const double SavesEvery = 5;
    const double FirstLitreAfter = 1.1, LitreTime = 0.125, LeavesAfter = 1.5;
    const float FarthestShortCut = 40; // metres before its stop: from there on it hurries, seen or not

    /// <summary>Saved games hold these numbers.</summary>
    public enum TruckState { Away, OnWay, OnStation, Leaving }

    readonly Road road;
    readonly TrafficRules rules;
    readonly CarFront front;
    readonly PathFollower follower;
    public readonly TruckPump hose;
    Routine? coming, unloading;
    double arrivesAt;

    /// <summary>What is seen of it. It sleeps while the tanker is out of town.</summary>
    public Node Body { get; }
    public TruckState GetTruckState { get; private set; }
    /// <summary>Litres aboard.</summary>
    public int load => App.Store.Get(LoadKey, 0);
    public bool IsUnloading => hose.IsPluggedIn;
    /// <summary>Somebody should take its hose.</summary>
    public bool IsWaitingForFuelService => GetTruckState == TruckState.OnStation && load > 0 && hose.isHavePomp;
    /// <summary>It is on its way, and nobody has paid yet to have it at once.</summary>
    public bool CanBeHurried => GetTruckState == TruckState.OnWay && arrivesAt > 0;
    /// <summary>No short cut would bring it sooner.</summary>
    public bool IsNear => follower.stop != null && follower.distanceTravelled > Stop - FarthestShortCut;
    /// <summary>Once it is on the road the countdown goes by what is left of that, so it stands when the tanker is held up.</summary>
    public float SecondsUntilArrival => follower.stop is { } stop
        ? PathFollower.SecondsFor(stop - follower.distanceTravelled)
        : MathF.Max((float)(arrivesAt - Clock.Now), 1);

    float Stop => CarManager.ServiceStop(road);

    Truck(Node body, Road road, TrafficRules rules)
    {
        Body = body;
        this.road = road;
        this.rules = rules;
        front = body.Get<CarFront>()!;
        follower = body.Get<PathFollower>()!;
        var nozzle = Nozzle.Hang("Nozzle", body.Part("Hook"), "#FFBE3D");
        hose = nozzle.Add(new TruckPump(nozzle, body.Part("Hose"), this) { hoseReach = 14, hangHeight = 0.3f });
        nozzle.Add(new AimHelp(hose, 0.6f, 6));
        body.Add(new WaitingTanker(this));
        follower.Arrived.Add(Park);
        follower.TripEnded.Add(LeaveTown);
    }

    public static Truck Make(Road road, TrafficRules rules)
    {
        var node = new Node("Fuel truck") { Clock = StationSimulationTime.Road.Child() };
        var body = node.Add(Vehicle.Make("tanker", "worker_driver"));
        (body.Name, body.Active) = ("Tanker", false);
        return node.Add(new Truck(body, road, rules));
    }

    protected override void Started()
    {
        Node.Every(SavesEvery, SaveCountdown);
        if (load <= 0)
            return;
        if (App.Store.Get(StateKey, 0) == (int)TruckState.OnStation)
            DriveIn(Stop);
        else
            Travel(App.Store.Get(RemainingKey, TravelTime));
    }

    protected override void Destroyed() => SaveCountdown();

    // While the station's time stands, so does the street, and nobody sees how the tanker gets past it.
    protected override void Update()
    {
        Clock.Paused = Adverts.Fullscreen.Any;
        if (StationSimulationTime.Clock.Paused)
            follower.Free();
    }

    /// <summary>An order would overwrite what is still aboard.</summary>
    public bool IsTruckAvailableForOrder() => load <= 0;

    /// <summary>Called in the batch that pays for the fuel, so both are saved or neither.</summary>
    public void StartFuelOrderTravel(IEnumerable<OrderCartManager.Orders> rows)
    {
        App.Store.Set(LoadKey, rows.Sum(row => row.data.fuelAmount * row.count));
        Travel(TravelTime);
    }

    void Travel(float seconds)
    {
        arrivesAt = Clock.Now + (seconds > 1 ? MathF.Min(seconds, TravelTime) : 1);
        SetState(TruckState.OnWay);
        coming = Run(Come());
    }

    /// <summary>It waits out of town until the rest of its time is what the road takes. The last trip ends first.</summary>
    IEnumerator<Wait> Come()
    {
        yield return Wait.Until(() => !Body.Active && SecondsUntilArrival <= PathFollower.SecondsFor(Stop));
        // After a restart it may be half the way already.
        var from = 0f;
        while (PathFollower.SecondsFor(Stop - from) > SecondsUntilArrival + 1)
            from++;
        for (; !MayAppear(from); from = MathF.Max(from - 1, 0))
            yield return Wait.Frame;
        DriveIn(from);
    }

    /// <summary>
    /// Paid for: it stands beside the tanks at once. Where the player would see it appear, it comes round the corner instead.
    /// </summary>
    public void SetToStationFast()
    {
        if (!CanBeHurried)
            return;
        coming?.Stop();
        unloading?.Stop();
        if (!IsNear)
        {
            follower.Follow(road, Stop);
            var from = Stop;
            while (from > 0 && !IsShortCut(from))
                from -= 2;
            DriveIn(from);
        }
        arrivesAt = 0;
        SaveCountdown();
    }

    bool IsShortCut(float to) =>
        (to == Stop || MayAppear(to)) && rules.HasRoom(front, to) && (to < Stop - FarthestShortCut || !follower.IsSeenAt(to));

    bool MayAppear(float distance) => StationSimulationTime.Clock.Paused || rules.MayAppear(road, distance, front);

    void DriveIn(float from)
    {
        rules.Remove(front);
        follower.isPaused = false;
        follower.right = Right.Entering;
        follower.stop = Stop;
        Body.Active = true;
        follower.Follow(road, from);
        rules.Add(front);
        follower.Roll();
    }

    void Park() => SetState(TruckState.OnStation);

    /// <summary>Its nozzle went into a tank.</summary>
    internal void Unload()
    {
        unloading?.Stop();
        unloading = Run(Pour());
    }

    IEnumerator<Wait> Pour()
    {
        var fuel = The.Fuel;
        yield return Wait.Seconds(FirstLitreAfter);
        for (var due = Clock.Now; load > 0; due += LitreTime)
        {
            if (due > Clock.Now)
                yield return Wait.Seconds(due - Clock.Now);
            if (!hose.IsPluggedIn)
                yield break;
            // With full tanks it stays, and pours on as soon as there is room.
            hose.Flows = !fuel.IsCapacityFull;
            if (!hose.Flows)
                continue;
            App.Store.Set(LoadKey, load - 1);
            fuel.AddFuel(1);
        }
        hose.PutBackPomp();
        yield return Wait.Seconds(LeavesAfter);
        (follower.right, follower.isPaused) = (Right.Leaving, false);
        if (GetTruckState == TruckState.OnStation)
            SetState(TruckState.Leaving);
    }

    void LeaveTown()
    {
        rules.Remove(front);
        Body.Active = false;
        if (GetTruckState == TruckState.Leaving)
            SetState(TruckState.Away);
    }

    void SetState(TruckState state)
    {
        GetTruckState = state;
        App.Store.Set(StateKey, (int)state);
        SaveCountdown();
        StationPreferenceBatch.SaveSoon();
    }

    void SaveCountdown()
    {
        if (GetTruckState != TruckState.OnWay)
            return;
        App.Store.Set(RemainingKey, SecondsUntilArrival);
        StationPreferenceBatch.SaveSoon();
    }
}

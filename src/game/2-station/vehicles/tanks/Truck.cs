using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The tanker. It brings ordered fuel, waits next to the tanks until somebody connects its hose, and leaves when it is empty. It has its
/// own clock, so it also arrives while the player is at the casino. This clock stops during adverts: if the tanker arrived meanwhile, an
/// advert for a faster delivery would be worth nothing.
/// </summary>
public sealed class Truck : Component
{
    const string LoadKey = "CurrentFuelOnOrder", StateKey = "Truck.State", RemainingKey = "Truck.Remaining";
    const float TravelTime = 40;
    const double SavesEvery = 5;
    const double FirstLitreAfter = 1.1, LitreTime = 0.125, LeavesAfter = 1.5;
    const float FarthestShortCut = 40; // metres before its stop; further away, it may appear in the player's view

    /// <summary>Saved games contain these numbers.</summary>
    public enum TruckState { Away, OnWay, OnStation, Leaving }

    readonly Road road;
    readonly TrafficRules rules;
    readonly CarFront front;
    readonly PathFollower follower;
    public readonly TruckPump hose;
    Routine? coming, unloading;
    double arrivesAt;

    /// <summary>The vehicle itself. It is inactive while the tanker is out of town.</summary>
    public Node Body { get; }
    public TruckState GetTruckState { get; private set; }
    /// <summary>Litres on board.</summary>
    public int load => App.Store.Get(LoadKey, 0);
    public bool IsUnloading => hose.IsPluggedIn;
    /// <summary>True if somebody should take the hose now.</summary>
    public bool IsWaitingForFuelService => GetTruckState == TruckState.OnStation && load > 0 && hose.isHavePomp;
    /// <summary>True if the tanker is on its way and the player hasn't sped it up yet.</summary>
    public bool CanBeHurried => GetTruckState == TruckState.OnWay && arrivesAt > 0;
    /// <summary>True if the tanker is already so near that it can't be sped up.</summary>
    public bool IsNear => follower.stop != null && follower.distanceTravelled > Stop - FarthestShortCut;
    /// <summary>On the road, this depends on the distance that is left. So the countdown stops while the tanker is held up.</summary>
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

    // While the station's clock is paused, other cars stand still. The player can't see it, so the tanker drives through them.
    protected override void Update()
    {
        Clock.Paused = Adverts.Fullscreen.Any;
        if (StationSimulationTime.Clock.Paused)
            follower.ClearLimits();
    }

    /// <summary>False while there is fuel on board, because a new order would overwrite it.</summary>
    public bool IsTruckAvailableForOrder() => load <= 0;

    /// <summary>Sends the tanker with this order. Call it in the batch that pays for the fuel, to save both or neither.</summary>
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

    /// <summary>Waits out of town until only the time for the drive is left. A tanker that is still leaving ends that trip first.</summary>
    IEnumerator<Wait> Come()
    {
        yield return Wait.Until(() => !Body.Active && SecondsUntilArrival <= PathFollower.SecondsFor(Stop));
        // After a restart, the tanker may begin in the middle of the road.
        var from = 0f;
        while (PathFollower.SecondsFor(Stop - from) > SecondsUntilArrival + 1)
            from++;
        for (; !MayAppear(from); from = MathF.Max(from - 1, 0))
            yield return Wait.Frame;
        DriveIn(from);
    }

    /// <summary>
    /// Brings the tanker to the tanks at once. If the player would see it appear there, it comes from a hidden place nearby instead.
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

    /// <summary>Called when the hose has been plugged into a tank.</summary>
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
            // If the tanks are full, the tanker waits and continues as soon as there is room.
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

using System.Globalization;
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The tanker: brings ordered fuel, waits beside the tanks until somebody connects its hose, and drives off empty. It lives by the game's
/// own clock, so it arrives while the player is at the casino.
/// </summary>
public sealed class Truck(PathFollower follower, CarFront front, Road road) : Component
{
    const string SaveKey = "FuelTruck";
    const float TravelTime = 40;
    const float DriveTime = 19; // from where it comes into view
    const double SavesEvery = 5;
    const double LitresPerSecond = 8;
    const double LeavesAfter = 1.5;
    const float WheelRadius = 0.49f;

    public enum States { Away, Coming, Parked, Leaving }

    TruckPump hose = null!;
    Routine? unloading;
    double arrivesAt;

    public States GetTruckState { get; private set; }
    /// <summary>Litres aboard.</summary>
    public int load { get; private set; }
    public bool IsUnloading => unloading is { IsDone: false };
    /// <summary>Somebody should take its hose.</summary>
    public bool IsWaitingForFuelService => GetTruckState == States.Parked && load > 0 && hose.isHavePomp;
    /// <summary>Until it has parked; below 0 when none is on its way.</summary>
    public float SecondsUntilArrival => GetTruckState == States.Coming ? MathF.Max((float)(arrivesAt - Clock.Now), 1) : -1;

    public static Truck Make(Road road)
    {
        var node = Game.App.Assets.Model("tanker").Make();
        (node.Name, node.Clock) = ("Tanker", Game.App.Game);
        var solid = node.Find("Solid")!;
        (solid.Layer, solid.Tag) = (Layers.Car, "Car");
        solid.Add(new BoxCollider(Vector3.One));
        var follower = node.Add(new PathFollower(solid.Scale.Z, solid.Scale.X) { right = Right.Entering });
        var front = node.Add(new CarFront(follower));
        node.Add(new WheelSpinner(follower, WheelRadius));
        node.Add(new CarBody(follower, node.Find("Shadow")!, node.Find("Brake lights")!.Get<MeshView>()!));
        node.Find("Driver")!.Add(Driver.Make("otto"));
        var truck = node.Add(new Truck(follower, front, road));

        var nozzle = node.Find("Nozzle")!;
        var tail = nozzle.Add(new Node("Hose end") { Position = new(-0.1f, -0.3f, 0) });
        var rope = node.Add(new Node("Rope")).Add(new Rope(node.Find("Hose")!, tail, 0.08f, Material.Solid, "#2C3142"));
        nozzle.Add(new BoxCollider(new(0.7f, 0.9f, 0.6f)) { Centre = new(0.15f, -0.15f, 0), Trigger = true });
        truck.hose = nozzle.Add(new TruckPump(rope, truck));
        nozzle.Add(new AimHelp(truck.hose, 0.6f, 6));
        return truck;
    }

    /// <summary>An order would overwrite what is still aboard.</summary>
    public bool IsTruckAvailableForOrder() => load == 0 && GetTruckState is States.Away or States.Leaving;

    protected override void Started()
    {
        follower.Arrived += Park;
        follower.TripEnded += GoAway;
        Restore();
    }

    void Restore()
    {
        if (App.Store.Get(SaveKey, "").Split('|') is not [var litres, var seconds, var parked]
            || !int.TryParse(litres, CultureInfo.InvariantCulture, out var saved) || saved <= 0
            || !float.TryParse(seconds, CultureInfo.InvariantCulture, out var left) || !float.IsFinite(left))
        {
            GoAway();
            return;
        }
        load = saved;
        if (parked == "1")
            SetToStationFast();
        else
            Travel(Math.Clamp(left, 0, TravelTime));
    }

    /// <summary>Written with what caused it: the payment of an order, or a litre in the tanks.</summary>
    void Save()
    {
        App.Store.Set(SaveKey, load == 0 ? "" : string.Create(CultureInfo.InvariantCulture,
            $"{load}|{MathF.Round(MathF.Max(SecondsUntilArrival, 0))}|{(GetTruckState == States.Parked ? 1 : 0)}"));
        StationPreferenceBatch.SaveSoon();
    }

    public void StartFuelOrderTravel(int litres)
    {
        load = litres;
        Travel(TravelTime);
        Save();
    }

    void Travel(float seconds)
    {
        Hide();
        GetTruckState = States.Coming;
        arrivesAt = Clock.Now + seconds;
        Run(Come());
    }

    IEnumerator<Wait> Come()
    {
        while (arrivesAt - Clock.Now > DriveTime)
        {
            yield return Wait.Seconds(Math.Min(SavesEvery, arrivesAt - Clock.Now - DriveTime));
            Save();
        }
        yield return Wait.Until(() => CarManager.Instance!.IsEntryFree(road));
        if (GetTruckState == States.Coming)
            Enter(0);
    }

    void Enter(float from)
    {
        if (follower.road == null)
            CarManager.Instance!.Rules.Add(front);
        (follower.isPaused, follower.right, follower.stop) = (false, Right.Entering, road.stops.Values.First());
        follower.Follow(road, from);
        follower.Roll();
        Show(true);
    }

    /// <summary>Paid for: it stands beside the tanks at once.</summary>
    public void SetToStationFast()
    {
        Enter(road.stops.Values.First());
        follower.stop = null;
        follower.isPaused = true;
        Park();
    }

    void Park()
    {
        GetTruckState = States.Parked;
        Save();
    }

    public void Unload()
    {
        if (!IsUnloading)
            unloading = Run(Pour());
    }

    IEnumerator<Wait> Pour()
    {
        yield return Wait.Seconds(1.1);
        var fuel = FuelManager.Instance!;
        var flow = hose.Node.Add(new Speaker(App.Assets.Sound("fuelFlow")) { Loops = true, Volume = 0.7f });
        while (load > 0)
        {
            yield return Wait.Seconds(1 / LitresPerSecond);
            if (fuel.IsCapacityFull)
            {
                flow.Stop();
                continue; // it pours on as soon as there is room
            }
            if (!flow.IsPlaying)
                flow.Play();
            using var _ = StationPreferenceBatch.BeginDeferred();
            load--;
            fuel.AddFuel(1);
            Save();
        }
        flow.Destroy();
        hose.PutBackPomp();
        yield return Wait.Seconds(LeavesAfter);
        (GetTruckState, follower.right, follower.isPaused) = (States.Leaving, Right.Leaving, false);
    }

    /// <summary>While the player is at the casino the street stands still, and nobody sees how the tanker gets past it.</summary>
    protected override void Update()
    {
        follower.On = !StationSimulationPause.IsPaused;
        if (follower.On)
            return;
        if (GetTruckState == States.Coming && Clock.Now >= arrivesAt)
            SetToStationFast();
        else if (GetTruckState == States.Leaving)
            GoAway();
    }

    void GoAway()
    {
        GetTruckState = States.Away;
        Hide();
    }

    void Hide()
    {
        if (follower.road != null)
            CarManager.Instance!.Rules.Remove(front);
        follower.Leave();
        Show(false);
    }

    // Its time runs on while it is out of sight, so it can't sleep.
    void Show(bool visible)
    {
        foreach (var part in Node.Children)
            part.Active = visible;
        foreach (var mesh in Node.Components.OfType<MeshView>())
            mesh.Visible = visible;
    }
}

/// <summary>The tanker's nozzle. Any tank of the station takes it.</summary>
public sealed class TruckPump(Rope hose, Truck truck) : Nozzle(hose)
{
    public readonly Truck truck = truck;
    protected override float hoseReach => 14;
    protected override string TooFar => "Too far from the hose.";
    public override bool ConditionForFrame => truck.IsWaitingForFuelService && base.ConditionForFrame;

    protected override void Enabled() => ActiveSet<TruckPump>.Add(this);
    protected override void Disabled() => ActiveSet<TruckPump>.Remove(this);
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The fuel dock. It calls boats and steers them along its edge: in from the west, to a berth, and away to the east.</summary>
/// <param name="way">
/// The route along the dock's edge. Its first point is the most distant one at which boats appear, and they disappear at the last.
/// </param>
/// <param name="berthX">X positions of the berths. The first is the furthest east, so that the first boat doesn't block the others.</param>
public sealed class MarinaFuelDock(Vector3[] way, float[] berthX, DockPump[] pumps) : Singleton<MarinaFuelDock>
{
    const string UnpaidKey = "BoatLitresUnpaid";
    const float WaitX = 14.5f; // boats wait here for a free berth; their stern is clear of the fairway
    const float NearestStartX = -40, RemovableFromX = 50;
    const float Gap = 1, Brake = 1.6f, Throttle = 1.2f, MostCruise = 8;
    const float AskDistance = 21; // boats ask for the fairway this many metres before it, which is just enough to stop
    const float customerGapMin = 20, customerGapMax = 35;

    /// <summary>All boats on their way in, at the dock or on their way out, from east to west. They never overtake each other.</summary>
    public readonly List<MarinaBoat> line = [];
    double nextBoatAt;

    float GoneX => way[^1].X;

    public Worker Attendant { get; private set; } = null!;
    /// <summary>The number of boats that have paid since the game was started.</summary>
    public int Fills { get; set; }

    /// <summary>
    /// Litres that boats have taken but not paid for yet. Boats are not saved, so at the next start this fuel is put back into the tanks.
    /// </summary>
    public int UnpaidLitres
    {
        get => App.Store.Get(UnpaidKey, 0);
        set => App.Store.Set(UnpaidKey, value);
    }

    /// <summary>The first boat in the line that hasn't cast off yet.</summary>
    public MarinaBoat? NextCustomer => line.Find(static boat => boat.stage != MarinaBoat.Stage.Leaving);

    int Customers
    {
        get
        {
            var count = 0;
            foreach (var boat in line)
                count += boat.stage == MarinaBoat.Stage.Leaving ? 0 : 1;
            return count;
        }
    }

    bool MaySend => The.Day.IsRunning && !CarManager.VisitsHeld.Any && !Clock.IsPaused && Customers <= berthX.Length;

    protected override void Created()
    {
        base.Created();
        Attendant = Node.InChildren<Worker>().First();
        if (UnpaidLitres <= 0)
            return;
        The.Fuel.AddFuel(UnpaidLitres);
        UnpaidLitres = 0;
    }

    protected override void Update()
    {
        if (Clock.Now >= nextBoatAt && MaySend)
            Send();
        Sail();
        if (line is [{ boat: { X: >= RemovableFromX } first }, ..] && (first.X >= GoneX || !first.Seen(first.Node.Position)))
        {
            line.RemoveAt(0);
            first.PutAway();
        }
    }

    /// <summary>Calls a boat at once, unless one is already there or on its way.</summary>
    public void CallCustomer()
    {
        if (Customers == 0)
            Send();
    }

    public DockPump PumpOf(GasPomp nozzle) => pumps.First(pump => pump.Nozzle == nozzle);

    /// <summary>The pump that is nearest to the boat's filler and has its nozzle in the holster.</summary>
    public DockPump? PumpFor(MarinaBoat boat)
    {
        DockPump? nearest = null;
        foreach (var pump in pumps)
        {
            if (pump.Nozzle.isHavePomp && (nearest == null || Away(pump, boat) < Away(nearest, boat)))
                nearest = pump;
        }
        return nearest;
    }

    /// <summary>The boat that the player is about to fill: the waiting one that is nearest to the pump whose nozzle they hold.</summary>
    public MarinaBoat? PlayersBoat
    {
        get
        {
            if (Array.Find(pumps, static pump => pump.Nozzle == Nozzle.InPlayersHand) is not { } taken)
                return null;
            MarinaBoat? nearest = null;
            foreach (var boat in line)
            {
                if (boat.stage == MarinaBoat.Stage.Waiting && (nearest == null || Away(taken, boat) < Away(taken, nearest)))
                    nearest = boat;
            }
            return nearest;
        }
    }

    static float Away(DockPump pump, MarinaBoat boat) => MathF.Abs(pump.Node.WorldPosition.X - boat.Filler.WorldPosition.X);

    void Send()
    {
        var customer = MarinaBoat.Make(BoatKind.Pick(StraitBoat.Chance));
        var boat = Add(customer.Node).Get<StraitBoat>()!;
        var lane = way[0].Z + boat.HalfBeam;
        var nearest = line is [.., var last] ? MathF.Min(NearestStartX, last.boat.X - Spacing(last.boat, boat)) : NearestStartX;
        boat.Steer(new(boat.HiddenStart(nearest, way[0].X, lane), 0, lane), 90, MathF.Min(boat.kind.cruise, MostCruise));
        line.Add(customer);
        nextBoatAt = Clock.Now + StraitBoat.Chance.Between(customerGapMin, customerGapMax);
    }

    static float Spacing(StraitBoat ahead, StraitBoat behind) => ahead.HalfLength + Gap + behind.HalfLength;

    void Sail()
    {
        var rest = float.MaxValue; // where the boat ahead will stop, unless it is served before that
        for (var i = 0; i < line.Count; i++)
        {
            var (customer, boat) = (line[i], line[i].boat);
            if (customer is { stage: MarinaBoat.Stage.Arriving, berth: null })
                customer.berth = FreeBerth();
            var own = customer.stage == MarinaBoat.Stage.Leaving ? float.MaxValue : customer.berth is { } berth ? berthX[berth] : WaitX;
            var spacing = i == 0 ? 0 : Spacing(line[i - 1].boat, boat);
            rest = ThroughFairway(boat, MathF.Min(own, rest - spacing));
            Move(boat, i == 0 ? rest : MathF.Min(rest, line[i - 1].boat.X - spacing));
            if (customer is { stage: MarinaBoat.Stage.Arriving, berth: not null } && boat.X >= own)
                customer.TieUp();
        }
    }

    int? FreeBerth()
    {
        for (var berth = 0; berth < berthX.Length; berth++)
        {
            var isFree = true;
            foreach (var boat in line)
                isFree &= boat.berth != berth;
            if (isFree)
                return berth;
        }
        return null;
    }

    /// <summary>
    /// Returns how far the boat may go: to its goal, or only to the fairway. It passes the piers only when it is its turn and there is room
    /// for it behind them.
    /// </summary>
    static float ThroughFairway(StraitBoat boat, float goal)
    {
        var (fairway, gate) = (The.Fairway, Fairway.West - boat.HalfLength);
        if (boat.X - boat.HalfLength > Fairway.East)
            fairway.Leave(boat);
        var mayPass = boat.X > gate || goal >= WaitX && gate - boat.X < AskDistance && fairway.Grants(boat, passes: true);
        return mayPass ? goal : MathF.Min(goal, gate);
    }

    void Move(StraitBoat boat, float target)
    {
        var wanted = MathF.Min(MathF.Min(boat.kind.cruise, MostCruise), MathF.Sqrt(2 * Brake * Math.Clamp(target - boat.X, 0, GoneX)));
        var pace = Geometry.Towards(boat.Speed, wanted, (wanted < boat.Speed ? 2 * Brake : Throttle) * Clock.Delta);
        var x = MathF.Max(boat.X, MathF.Min(boat.X + pace * Clock.Delta, target));
        boat.Steer(boat.Node.Position with { X = x }, 90, pace);
    }
}

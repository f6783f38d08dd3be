using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The evening's guests: they come in, play, rest, stroll about and go home. None of their chips are real.</summary>
/// <param name="games">The machines and tables by their names in the plan.</param>
public sealed partial class CasinoCrowd(CasinoPlan plan, IReadOnlyDictionary<string, Node> games) : Component
{
    const float walkingSpeed = 1.9f;
    const int FirstGuestsStation = 12; // a reserved machine right in the player's first view

    static readonly string[] guests = ["mila", "otto", "ines", "lena", "theo", "omar", "greta", "kenji"];

    readonly Chance chance = Game.App.Random("casino guests");
    readonly List<Visitor> visitors = [];
    Station[] stations = [];
    Vector3?[] wanderPoints = [];
    Vector3 entrance;

    public bool IsReady { get; private set; }
    public float PreparationProgress { get; private set; }
    public IReadOnlyList<Visitor> Visitors => visitors;
    public IReadOnlyList<Station> Stations => stations;

    double Now => Clock.Now;

    /// <summary>The player may not use this machine: it is reserved for the house's own players.</summary>
    public static bool IsNpcOnly(Node machine) => StationAt(machine) is { npcOnly: true };

    /// <summary>Just before the player takes a machine, a guest's round goes off its screen.</summary>
    public static void CancelPresentation(Node machine) => StationAt(machine)?.CancelVisual();

    static Station? StationAt(Node machine)
    {
        foreach (var station in machine.InParents<CasinoCrowd>()?.stations ?? [])
        {
            if (station.game != null && machine.IsPartOf(station.game))
                return station;
        }
        return null;
    }

    protected override void Started() => Run(Initialize());

    /// <summary>Makes the guests behind the curtain, one figure a frame.</summary>
    IEnumerator<Wait> Initialize()
    {
        entrance = Node.ToWorld(plan.GuestEntrance);
        stations = [.. plan.Stations.Select(each => new Station(each, Node, games.GetValueOrDefault(each.Game)))];
        foreach (var station in stations)
            station.point = Snap(station.approach, 1);
        wanderPoints = [.. plan.WanderPoints.Points.Select(point => Snap(Node.ToWorld(point), 0.85f))];

        var count = App.Look.Quality.Name == Quality.Low.Name ? 6 : guests.Length;
        var share = 0.9f / (count + plan.Residents.Length);
        for (var i = 0; i < count; i++)
        {
            App.Log.Guard($"Casino visitor {i + 1}", () => AddVisitor(i));
            PreparationProgress += share;
            yield return Wait.Frame;
        }
        foreach (var resident in plan.Residents)
        {
            App.Log.Guard(resident.Id, () => AddResident(resident));
            PreparationProgress += share;
            yield return Wait.Frame;
        }
        for (var i = 0; i < visitors.Count; i++)
        {
            Populate(visitors[i], i);
            Run(SpendEvening(visitors[i], comesAfter: 2 * i));
        }
        (IsReady, PreparationProgress) = (true, 1);
    }

    void AddVisitor(int index)
    {
        var view = CasinoPatronView.Make(guests[index], walkingSpeed);
        (view.Node.Name, view.Node.Active) = ($"Casino visitor {index + 1}", false);
        var visitor = new Visitor(view) { restNext = index % 2 == 0 };
        (visitor.agent.Acceleration, visitor.agent.TurnSpeed) = (6, 320);
        Add(view.Node);
        visitors.Add(visitor);
    }

    void AddResident(CasinoPlan.Resident resident)
    {
        var view = CasinoPatronView.Make(resident.Template, walkingSpeed);
        view.Node.Name = resident.Id;
        // He never steps aside, so he is in the way as furniture is.
        var solid = view.Add(new Node("Solid") { Position = new(0, 1.1f, 0), Scale = new(0.6f, 2.2f, 0.45f), Layer = Layers.Customer });
        solid.Add(new BoxCollider(Vector3.One));
        solid.Add(new WalkPiece(isFloor: false));
        Add(view.Node.At(resident.Anchor));
        view.PlayAt(Node.ToWorld(resident.LookAt), null, immediate: true);
    }

    /// <summary>The evening is in full swing when the player comes: the last three stroll, one rests, the others play.</summary>
    void Populate(Visitor visitor, int index)
    {
        var rests = index == 2;
        if (index < visitors.Count - 3 && Available(index == 0 ? FirstGuestsStation : 0, !rests, rests) is { } station)
        {
            if (!SpawnAt(visitor, station.approach))
                return;
            station.owner = visitor;
            visitor.station = station;
            visitor.phase = Phase.Playing;
            return;
        }
        for (var i = 0; i < wanderPoints.Length; i++)
        {
            if (wanderPoints[(index + i) % wanderPoints.Length] is not { } point || !SpawnAt(visitor, point))
                continue;
            visitor.phase = Phase.Roaming;
            return;
        }
    }

    protected override void Update()
    {
        if (!IsReady || Clock.Delta <= 0)
            return;
        foreach (var visitor in visitors)
        {
            if (!visitor.IsWalking)
                continue;
            YieldToPlayer(visitor);
            TrackProgress(visitor);
        }
    }
}

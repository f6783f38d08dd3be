using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Fills the hall with guests and staff. They are created while the curtain is closed, so the player finds them already playing.
/// </summary>
/// <param name="games">The machines and tables, by their names in the plan.</param>
public sealed partial class CasinoCrowd(CasinoPlan plan, IReadOnlyDictionary<string, Node> games) : Component
{
    const float walkingSpeed = 1.9f;
    const int FirstGuestsStation = 12; // a reserved machine that the player sees when they come in

    static readonly string[] guests = ["mila", "otto", "ines", "lena", "theo", "omar", "greta", "kenji"];

    readonly List<Visitor> visitors = [];
    Station[] stations = [];
    CasinoFloor floor = null!;

    public bool IsReady { get; private set; }
    public float PreparationProgress { get; private set; }
    public IReadOnlyList<Visitor> Visitors => visitors;
    public IReadOnlyList<Station> Stations => stations;

    /// <summary>True if the machine is reserved for guests, so that the player can't use it.</summary>
    public static bool IsNpcOnly(Node machine) => StationAt(machine) is { npcOnly: true };

    /// <summary>Takes a guest's round off the machine's screen. Call it just before the player starts to play there.</summary>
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

    protected override void Started()
    {
        stations = [.. plan.Stations.Select(each => new Station(each, Node, games.GetValueOrDefault(each.Game)))];
        floor = new CasinoFloor(plan, Node, stations, visitors);
        Run(Initialize());
    }

    protected override void Update()
    {
        if (Clock.Delta <= 0)
            return;
        foreach (var visitor in visitors)
        {
            if (visitor.IsWalking)
                visitor.walk.Update();
        }
    }

    /// <summary>Creates only one person per frame, so that the curtain keeps moving.</summary>
    IEnumerator<Wait> Initialize()
    {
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
            Run(visitors[i].SpendEvening(comesAfter: 2 * i));
        }
        PreparationProgress = 1;
        IsReady = true;
    }

    void AddVisitor(int index)
    {
        var view = CasinoPatronView.Make(guests[index], walkingSpeed);
        view.Node.Name = $"Casino visitor {index + 1}";
        view.Node.Active = false;
        Add(view.Node);
        visitors.Add(new Visitor(view, floor, restNext: index % 2 == 0));
    }

    void AddResident(CasinoPlan.Resident resident)
    {
        var view = CasinoPatronView.Make(resident.Template, walkingSpeed);
        view.Node.Name = resident.Id;
        // Residents never step aside. So they need to be obstacles, like furniture.
        var solid = view.Add(new Node("Solid") { Position = new(0, 1.1f, 0), Scale = new(0.6f, 2.2f, 0.45f), Layer = Layers.Customer });
        solid.Add(new BoxCollider(Vector3.One));
        solid.Add(new WalkPiece(isFloor: false));
        Add(view.Node.At(resident.Anchor));
        view.PlayAt(Node.ToWorld(resident.LookAt), null, immediate: true);
        if (resident.Table is not { } table)
            return;
        // Players who aim at the dealer want to use the table.
        var aim = new Node("Dealer") { Layer = Layers.Interactable };
        aim.Add(new BoxCollider(new(0.7f, 2, 0.5f)) { Centre = new(0, 1, 0), Trigger = true });
        games[table].Add(aim).WorldPosition = view.Node.WorldPosition;
    }

    /// <summary>Decides what the player finds a guest doing: the last three stroll, one rests, and the others play.</summary>
    void Populate(Visitor visitor, int index)
    {
        var hint = index == 0 ? FirstGuestsStation : 0;
        if (index < visitors.Count - 3 && floor.Available(hint, lounge: index == 2, visitor) is { } station)
            visitor.AppearAt(station);
        else
            visitor.AppearStrolling(firstSight: index);
    }
}

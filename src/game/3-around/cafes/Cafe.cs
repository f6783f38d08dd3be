using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tables that fill with small groups while the day runs, and empty when it ends. Nothing is saved, and nobody pays.</summary>
/// <param name="gap">Seconds from one group to the next.</param>
/// <param name="farEnds">Where the footpath before it leads, for guests who are watched as they go.</param>
public abstract class Cafe(int guestsMax, (float Least, float Most) gap, Vector3[] farEnds) : Component
{
    const float StayMin = 40, StayMax = 90, WalkIn = 20, CloseSpread = 6, TriesAgain = 3; // seconds

    /// <summary>Where a group's first guest sets out, how far each is from the one before, and where they go afterwards.</summary>
    protected readonly record struct Way(Vector3 Start, Vector3 Apart, Vector3 Back, float ExtraSeconds = 0);

    protected readonly List<CafeTable> tables = [];
    readonly List<HarbourPatron> patrons = [];
    double nextGroupAt;

    public IReadOnlyList<CafeTable> Tables => tables;
    public IReadOnlyList<HarbourPatron> Patrons => patrons;
    /// <summary>Guests on their way in, at a table, or on their way out.</summary>
    public int Present => patrons.Count(guest => !guest.Away);

    protected Chance Chance => App.Random("cafes");
    protected abstract Vector3 Gate { get; }

    static bool DayRuns => The.Day.IsRunning || The.Day.IsAboutToRun;

    /// <summary>Two groups are there already when the player comes.</summary>
    protected void BeginBusy()
    {
        for (var i = 0; i < 2 && DayRuns; i++)
            Group(null);
        nextGroupAt = Clock.Now + Chance.Between(gap.Least, gap.Most);
    }

    protected override void Update()
    {
        if (Clock.Stands)
            return;
        var now = Clock.Now;
        var open = DayRuns;
        var leftNow = false;
        foreach (var table in tables)
        {
            table.guests.RemoveAll(static guest => guest.Now is HarbourPatron.Stage.Leaving or HarbourPatron.Stage.Away); // found no way
            if (table.guests.Count == 0)
                continue;
            table.closeAt = open ? null : table.closeAt ?? now + Chance.Between(0, CloseSpread);
            if (open ? now >= table.leaveAt : now >= table.closeAt && !leftNow)
            {
                table.Leave();
                leftNow = true;
                continue;
            }
            table.Chat(Chance);
            if (open)
                Attend(table);
        }
        if (!open || now < nextGroupAt)
            return;
        var way = UnseenWay();
        nextGroupAt = now + (way == null ? TriesAgain : Chance.Between(gap.Least, gap.Most));
        if (way != null)
            Group(way);
    }

    /// <summary>Null while the player would see a group appear.</summary>
    protected abstract Way? UnseenWay();

    protected virtual void Attend(CafeTable table) { }

    /// <summary>Puts a guest's coffee before him.</summary>
    protected CoffeeCup Give(CafeTable table, HarbourPatron guest)
    {
        var cup = CoffeeCup.Make(Chance);
        table.Add(cup.Node);
        cup.SetDown(table, guest.Seat, 0, Chance).Finish();
        guest.Manners.Take(cup);
        return cup;
    }

    /// <summary>A group was there before the player came.</summary>
    protected virtual void SeatedAtOnce(CafeTable table) { }

    /// <summary>These are its tables from now on. Guests keep a table that stays where it was, and leave any other.</summary>
    protected void Furnish(IEnumerable<Node> marks)
    {
        var before = tables.ToList();
        tables.Clear();
        foreach (var table in marks.Select(mark => new CafeTable(mark)))
        {
            if (before.Find(table.StandsLike) is { } kept)
            {
                before.Remove(kept);
                kept.Stand = table.Stand;
                tables.Add(kept);
            }
            else
                tables.Add(Add(new Node("Table")).Add(table));
        }
        foreach (var table in before)
        {
            table.Leave();
            table.dirty.Clear();
            table.Node.Destroy();
        }
    }

    /// <summary>A group comes. Without a way, it sits there at once.</summary>
    void Group(Way? way)
    {
        var free = tables.FindAll(table => table.IsFree);
        if (free.Count == 0)
            return;
        var table = Chance.Pick(free);
        var size = Math.Min(Chance.Happens(0.6f) ? 2 : 3, table.seats.Length);
        if (Present + size > guestsMax)
            return;
        var seats = table.seats.ToList();
        Chance.Shuffle(seats);
        var beyond = Chance.Pick(farEnds);
        for (var i = 0; i < size; i++)
        {
            var guest = TakePatron();
            table.guests.Add(guest);
            if (way is { } walk)
                guest.Come(walk.Start + walk.Apart * i, seats[i], walk.Back, beyond);
            else
                guest.SitNow(seats[i], Gate, beyond);
        }
        table.Welcome(Chance.Between(StayMin, StayMax) + (way is { } taken ? WalkIn + taken.ExtraSeconds : 0), Chance);
        if (way == null)
            SeatedAtOnce(table);
    }

    /// <summary>A regular who has gone home, or somebody who looks like none of them.</summary>
    HarbourPatron TakePatron()
    {
        if (patrons.Find(guest => guest.Away) is { } regular)
            return regular;
        var look = Townspeople.AnyLook(Chance);
        for (var i = 0; i < Townspeople.Looks.Length && patrons.Exists(guest => guest.Look == look); i++)
            look = (look + 1) % Townspeople.Looks.Length;
        var patron = HarbourPatron.Make(look);
        Add(patron.Node);
        patrons.Add(patron);
        return patron;
    }
}

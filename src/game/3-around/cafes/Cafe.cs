using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A café. Small groups of guests come during the day and leave when it ends. They are not saved and don't pay.</summary>
/// <param name="gap">Seconds between the arrivals of two groups.</param>
/// <param name="farEnds">The ends of the footpath outside. Leaving guests walk there as long as the player can see them.</param>
public abstract class Cafe(int guestsMax, (float Least, float Most) gap, Vector3[] farEnds) : Component
{
    const float StayMin = 40, StayMax = 90, WalkIn = 20, CloseSpread = 6, RetryAfter = 3; // seconds
    const float FarAway = 55; // metres

    /// <summary>How a group walks to the café and leaves it.</summary>
    /// <param name="Start">Where the first guest appears.</param>
    /// <param name="Apart">The offset from one guest to the next.</param>
    /// <param name="Back">Where they walk after their visit.</param>
    /// <param name="ExtraSeconds">Time for a long walk, which is added to their stay.</param>
    protected readonly record struct Way(Vector3 Start, Vector3 Apart, Vector3 Back, float ExtraSeconds = 0);

    protected readonly List<CafeTable> tables = [];
    readonly List<HarbourPatron> patrons = [];
    double nextGroupAt;

    public IReadOnlyList<CafeTable> Tables => tables;
    public IReadOnlyList<HarbourPatron> Patrons => patrons;
    /// <summary>The number of guests on their way in, at a table or on their way out.</summary>
    public int Present => patrons.Count(guest => !guest.Away);

    protected Chance Chance => App.Random("cafes");
    protected abstract Vector3 Gate { get; }
    protected Vector3[] FarEnds => farEnds;

    static bool DayRuns => The.Day.IsRunning || The.Day.IsAboutToRun;

    /// <summary>Seats two groups at once, so that the café isn't empty when the player arrives.</summary>
    protected void BeginBusy()
    {
        for (var i = 0; i < 2 && DayRuns; i++)
            AddGroup(null);
        nextGroupAt = Clock.Now + Chance.Between(gap.Least, gap.Most);
    }

    protected override void Update()
    {
        if (Clock.IsPaused)
            return;
        var now = Clock.Now;
        var open = DayRuns;
        // While the player is far away, guests neither talk nor leave, and new ones are seated at once. This saves the work for walks that
        // nobody sees.
        var isFar = Geometry.FlatDistance(App.Look.Camera.Place, Gate) > FarAway;
        var leftNow = false;
        foreach (var table in tables)
        {
            // These guests found no way to their chairs and gave up.
            table.guests.RemoveAll(static guest => guest.Now is HarbourPatron.Stage.Leaving or HarbourPatron.Stage.Away);
            if (table.guests.Count == 0)
                continue;
            if (isFar)
                table.leaveAt += Clock.Delta;
            table.closeAt = open ? null : table.closeAt ?? now + Chance.Between(0, CloseSpread);
            if (open ? now >= table.leaveAt : now >= table.closeAt && !leftNow)
            {
                table.Leave();
                leftNow = true;
                continue;
            }
            if (!isFar)
                table.Chat(Chance);
            if (open)
                Attend(table);
        }
        if (!open || now < nextGroupAt)
            return;
        var way = isFar ? null : UnseenWay();
        nextGroupAt = now + (way == null ? RetryAfter : Chance.Between(gap.Least, gap.Most));
        if (way != null || isFar && Present < guestsMax / 2 && !Townspeople.IsInView(Gate))
            AddGroup(way);
    }

    /// <summary>The way of a new group. Null if the player would see the guests appear.</summary>
    protected abstract Way? UnseenWay();

    /// <summary>Called in every frame for each table with guests while the café is open.</summary>
    protected abstract void Attend(CafeTable table);

    /// <summary>Puts something to eat or drink in front of a guest.</summary>
    protected Treat Give(string model, CafeTable table, HarbourPatron guest)
    {
        var treat = Treat.Make(model, Chance);
        table.Add(treat.Node);
        treat.SetDown(table, guest.Seat, 0, Chance).Finish();
        guest.Manners.Take(treat);
        return treat;
    }

    /// <summary>Called for a group that sits at its table from the start and hasn't walked in.</summary>
    protected virtual void SeatedAtOnce(CafeTable table) { }

    /// <summary>
    /// Sets up the tables from the markers in the model. Guests stay at a table that is still in the same place, and leave all others.
    /// </summary>
    protected void Furnish(IEnumerable<Node> marks)
    {
        var before = tables.ToList();
        tables.Clear();
        foreach (var table in marks.Select(mark => new CafeTable(mark)))
        {
            if (before.Find(table.HasSameSeats) is { } kept)
            {
                before.Remove(kept);
                (kept.seats, kept.Stand) = (table.seats, table.Stand); // new furniture may need another way to the same seat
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

    /// <summary>Adds a group, if there is a free table. Without a way, the guests are seated at once.</summary>
    void AddGroup(Way? way)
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
        var beyond = Chance.Pick(FarEnds);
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

    /// <summary>Returns a guest who has gone home, or else makes a new one who looks different from all others.</summary>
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

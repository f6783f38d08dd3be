using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The guests and the keeper of a rented shop, once it is open. The shop's description says what is served. Guests come from both ends of
/// the street.
/// </summary>
public sealed class ShopCafe(ShopRenovation renovation, Vector3[] street) : Cafe(GuestsMax, (10, 22), street)
{
    public const int GuestsMax = 12;

    const float WestReach = 23, EastEnd = 17; // metres to the ends of the street: west of the gate, and east of the shop's middle
    const float BehindPlayer = 6; // metres
    const float Pace = 1.2f; // metres per second; a group's stay is extended by the time it needs for the street at this speed
    const float WaitsWithin = 0.6f; // metres from the area that a cut-scene keeps clear
    const double LeastStayWithTreats = 25; // seconds for which a group stays at least after it was served

    readonly List<(Node Person, Vector3 Scale)> hidden = [];
    ShopUpgradeShow show = null!;
    bool isClear; // true once the people in the area of the current cut-scene are hidden
    Vector3 gate;

    public RentedShop Shop => renovation.Shop;
    /// <summary>Null until the shop opens.</summary>
    public ShopKeeper? Keeper { get; private set; }

    protected override Vector3 Gate => gate;

    protected override void Created()
    {
        gate = renovation.Gate;
        show = renovation.Get<ShopUpgradeShow>()!;
        App.Assets.Prepare(Shop.Keeper);
    }

    protected override void Started()
    {
        renovation.Changed.Add(Rebuild);
        Rebuild();
    }

    protected override void Destroyed() => renovation.Changed.Remove(Rebuild);

    void Rebuild()
    {
        if (!renovation.IsOpen)
            return;
        Furnish(renovation.Node.Children.Where(look => look.Active).SelectMany(look => look.Find("Seats")?.Children ?? []));
        if (Keeper != null)
            return;
        Keeper = ShopKeeper.Make(renovation, Tables);
        Add(Keeper.Node);
        // If the player is watching the renovation, the keeper pops up like the furniture, and the first guests come through the door.
        if (renovation.Busy)
            Keeper.PopUp();
        else
            BeginBusy();
    }

    protected override void Update()
    {
        // Without the base method, no new guests come during the cut-scene, and nobody gets up.
        if (show.KeptClear is { } area)
        {
            KeepClear(area);
            return;
        }
        if (isClear)
            EndFilm();
        base.Update();
    }

    /// <summary>
    /// Keeps people out of the cut-scene of an upgrade, because they would hide the new pieces or fill the picture. At its start, when the
    /// camera moves fast, those in the area are hidden, except on chairs. Anybody who comes later waits at the edge.
    /// </summary>
    void KeepClear((Vector3 Centre, float Radius) area)
    {
        KeepAway(Keeper?.Node);
        foreach (var guest in Patrons)
        {
            if (guest is not { IsOnChair: true, Now: not HarbourPatron.Stage.FromChair })
                KeepAway(guest.Node);
        }
        isClear = true;

        void KeepAway(Node? person)
        {
            if (person == null)
                return;
            var way = Geometry.FlatDistance(person.WorldPosition, area.Centre) - area.Radius;
            if (way > 0)
                person.Get<Walker>()!.GivesWay = way < WaitsWithin;
            else if (!isClear)
            {
                hidden.Add((person, person.Scale));
                person.Scale = new(0.001f); // this also hides what they carry and say
            }
        }
    }

    void EndFilm()
    {
        isClear = false;
        hidden.ForEach(static each => each.Person.Scale = each.Scale);
        hidden.Clear();
        foreach (var person in Node.InChildren<Walker>())
            person.GivesWay = false;
    }

    protected override Way? UnseenWay()
    {
        var west = Chance.Happens(0.6f);
        var start = StreetEnd(IsNoticed(StreetEnd(west)) ? !west : west);
        if (IsNoticed(start))
            return null;
        var way = Gate - start;
        return new(start - Vector3.UnitZ * 0.3f, Vector3.Normalize(way) * 0.8f + Vector3.UnitZ * 0.3f,
            StreetEnd(Chance.Happens(0.5f)), way.Length() / Pace);
    }

    /// <summary>True if the player would see somebody appear there, or find them behind their back when they turn round.</summary>
    bool IsNoticed(Vector3 place) =>
        Townspeople.IsInView(place) || Geometry.FlatDistance(App.Look.Camera.Place, place) < BehindPlayer;

    Vector3 StreetEnd(bool west) => FarEnds[0] with { X = west ? Gate.X - WestReach : renovation.Node.WorldPosition.X + EastEnd };

    protected override void Attend(CafeTable table)
    {
        if (table.AwaitsTreats)
            table.leaveAt = Math.Max(table.leaveAt, Clock.Now + LeastStayWithTreats);
        if (Shop.Serves == null || table.ordered || !table.HasSeatedGuest)
            return;
        table.ordered = true;
        Keeper!.Order(table);
    }

    protected override void SeatedAtOnce(CafeTable table)
    {
        if (Shop.Serves is not { } recipe)
            return;
        table.ordered = true;
        foreach (var guest in table.guests)
            Give(recipe.Treat, table, guest);
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The guests and the barista of the coffee shop, once it is open. Guests come from both ends of the street.</summary>
public sealed class CoffeeShopCafe(ShopRenovation renovation, Vector3[] street) : Cafe(GuestsMax, (10, 22), street)
{
    public const int GuestsMax = 12;

    const float WestReach = 23, EastEnd = 17; // metres to the ends of the street: west of the gate, and east of the shop's middle
    const float Pace = 1.2f; // metres per second; a group's stay is extended by the time it needs for the street at this speed
    const double LeastStayWithCoffee = 25; // seconds for which a group stays at least after its coffee was served

    public CoffeeShopBarista? Barista { get; private set; }

    protected override Vector3 Gate => Mark("Gate").Place;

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
        if (Barista != null)
            return;
        Barista = CoffeeShopBarista.Make(Mark("Barista"), Mark("Machine"), Tables);
        Add(Barista.Node);
        // If the player is watching the renovation, no guests may appear at the tables. The first ones come through the door.
        if (!renovation.Busy)
            BeginBusy();
    }

    Spot Mark(string name)
    {
        var mark = renovation.Node.Part("Building").Part(name);
        return new(mark.WorldPosition, mark.WorldRotation.Yaw());
    }

    protected override Way? UnseenWay()
    {
        var west = Chance.Happens(0.6f);
        var start = StreetEnd(Townspeople.IsInView(StreetEnd(west)) ? !west : west);
        if (Townspeople.IsInView(start))
            return null;
        var way = Gate - start;
        return new(start - Vector3.UnitZ * 0.3f, Vector3.Normalize(way) * 0.8f + Vector3.UnitZ * 0.3f,
            StreetEnd(Chance.Happens(0.5f)), way.Length() / Pace);
    }

    Vector3 StreetEnd(bool west) => Gate with { X = west ? Gate.X - WestReach : renovation.Node.WorldPosition.X + EastEnd };

    protected override void Attend(CafeTable table)
    {
        if (table.AwaitsCoffee)
            table.leaveAt = Math.Max(table.leaveAt, Clock.Now + LeastStayWithCoffee);
        if (table.ordered || !table.HasSeatedGuest)
            return;
        table.ordered = true;
        Barista!.Order(table);
    }

    protected override void SeatedAtOnce(CafeTable table)
    {
        table.ordered = true;
        foreach (var guest in table.guests)
            Give(table, guest);
    }
}

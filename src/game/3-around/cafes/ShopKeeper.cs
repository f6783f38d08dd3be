using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The person behind the counter of an open shop, who greets the player and tidies the goods. If the shop serves something, they also
/// prepare what a table orders, bring it on a tray and clear the tables.
/// </summary>
public sealed class ShopKeeper(ShopRenovation renovation, IReadOnlyList<CafeTable> tables) : Component
{
    public enum Duty { AtCounter, Making, ToTable, Serving, ToCounter, ToClear, Clearing }

    const float Speed = 1.45f;
    const float GreetsWithin = 8; // metres
    const double GreetsAgainAfter = 60, PopTime = 0.3; // seconds
    const double MakeSeconds = 2.6, ServeSeconds = 0.9, ClearSeconds = 0.7, WalkGiveUp = 25;
    const double MoveTime = 0.45, ScaleTrayTime = 0.2; // seconds
    const int TreatsPerLayer = 3;
    const float TrayTop = 0.02f, AroundTray = 0.15f, Stacked = 0.127f, HandSpeed = 5;

    readonly List<CafeTable> orders = [];
    readonly List<Treat> onTray = [];
    readonly Node tray = Game.App.Assets.Model("cafes/tray").Make();
    AIMovement movement = null!;
    CustomerAnimation figure = null!;
    WorkerAnimation hands = null!;
    Bones bones = null!;
    Node? moved;
    Vector3 hand;
    float handShare;
    double taskEnds, greetsAgainAt;
    bool isTidying;

    public Duty Now { get; private set; }

    Chance Chance => App.Random("shop keepers");
    Spot Counter => Mark("Keeper");
    Spot Kitchen => HasKitchen ? Mark("Kitchen") : Counter;
    bool HasKitchen => renovation.Shop.Serves?.Needs is not { } station || renovation.StarsOf(station) > 0;

    public static ShopKeeper Make(ShopRenovation renovation, IReadOnlyList<CafeTable> tables)
    {
        var shop = renovation.Shop;
        var motions = WorkerAnimation.Motions;
        if (shop.Serves is { } recipe)
            motions = [.. motions, new(recipe.Clip) { Fade = 0.3f }];
        var person = Townspeople.Make(shop.Keeper, Speed, HarbourPatron.Gait, "staff_clips", motions);
        person.Add(new WorkerAnimation());
        Townspeople.LetIn(person);
        person.Get<Walker>()!.Priority = 1; // guests make way for a full tray
        return person.Add(new ShopKeeper(renovation, tables));
    }

    protected override void Created()
    {
        movement = Get<CustomerMovement>()!;
        figure = Get<CustomerAnimation>()!;
        hands = Get<WorkerAnimation>()!;
        bones = Get<Bones>()!;
        movement.Walker.PlaceAt(Counter.Place, Counter.Yaw);
        tray.Active = false;
        bones.Hold(tray, "rig:RightHold");
    }

    protected override void Started() => Run(Work());

    Spot Mark(string name)
    {
        var mark = renovation.Node.Part("Building").Part(name);
        return new(mark.WorldPosition, mark.WorldRotation.Yaw());
    }

    public void PopUp()
    {
        var scale = Node.Scale;
        Node.Scale *= 0.01f;
        Node.ScaleTo(scale, PopTime).Ease(Ease.BackOut);
    }

    public void Order(CafeTable table)
    {
        if (!orders.Contains(table))
            orders.Add(table);
    }

    IEnumerator<Wait> Work()
    {
        while (true)
        {
            yield return Wait.For(MindCounter());
            orders.RemoveAll(table => !table.AwaitsTreats);
            // A table is only served after the crockery of its previous guests has been cleared.
            if (orders is [{ dirty.Count: 0 } next, ..])
            {
                orders.RemoveAt(0);
                yield return Wait.For(Serve(next, renovation.Shop.Serves!));
            }
            // The keeper clears tables on the way back to the counter. With separate trips, orders would pile up.
            while (onTray.Count <= TreatsPerLayer && (orders.Find(table => table.dirty.Count > 0) ?? NearestDirty()) is { } used)
                yield return Wait.For(Clear(used));

            Now = Duty.ToCounter;
            var home = orders.Count > 0 ? Kitchen : Counter;
            yield return Wait.For(WalkTo(home.Place, home.Yaw));
            yield return Wait.For(DropTray());
        }
    }

    /// <summary>Stays at the counter until a table needs something.</summary>
    IEnumerator<Wait> MindCounter()
    {
        Now = Duty.AtCounter;
        movement.Walker.On = false; // or the player could push the keeper away from the counter
        while (orders.Count == 0 && NearestDirty() == null)
        {
            GreetOrTidy();
            yield return Wait.Frame;
        }
        movement.Walker.On = true;
        figure.LooksAt = null;
        hands.Relax();
    }

    void GreetOrTidy()
    {
        var (now, eye) = (Clock.Now, App.Look.Camera.Place);
        var hasVisitor = Geometry.FlatDistance(eye, Node.WorldPosition) < GreetsWithin && Townspeople.IsInView(Node.WorldPosition);
        figure.LooksAt = hasVisitor ? eye : null;
        if (hasVisitor && now >= greetsAgainAt)
        {
            hands.Relax();
            hands.Wave();
            (isTidying, taskEnds) = (false, now + Chance.Between(5, 9));
        }
        if (hasVisitor)
            greetsAgainAt = now + GreetsAgainAfter;
        if (now < taskEnds)
            return;
        isTidying = !isTidying;
        taskEnds = now + (isTidying ? Chance.Between(3, 6) : Chance.Between(6, 14));
        if (isTidying)
            hands.Play("Serve");
        else
            hands.Relax();
    }

    IEnumerator<Wait> Serve(CafeTable table, RentedShop.Recipe recipe)
    {
        Now = Duty.Making;
        yield return Wait.For(WalkTo(Kitchen.Place, Kitchen.Yaw));
        hands.Play(HasKitchen ? recipe.Clip : "Serve");
        recipe.Sound?.Play(Node.WorldPosition + Node.Forward + Vector3.UnitY);
        yield return Wait.Seconds(MakeSeconds);
        hands.Play("Idle", 0.3f);
        if (!table.AwaitsTreats)
            yield break;
        TakeTray();
        foreach (var _ in table.guests)
            PutOnTray(Treat.Make(recipe.Treat, Chance), 0);

        Now = Duty.ToTable;
        yield return Wait.For(WalkTo(table.Stand, (table.Centre - table.Stand).Yaw()));
        Now = Duty.Serving;
        // The treats are handed out one after the other, and guests may leave meanwhile.
        var guests = table.guests.ToArray();
        foreach (var guest in guests)
        {
            if (!table.guests.Contains(guest) || onTray is not [.., var treat])
                break;
            onTray.Remove(treat);
            moved = treat.Node;
            treat.SetDown(table, guest.Seat, MoveTime, Chance).Then(() =>
            {
                Sounds.cupDown.Play(treat.Node.WorldPosition);
                if (table.guests.Contains(guest))
                    guest.Manners.Take(treat);
            });
            yield return Wait.Seconds(Math.Max(ServeSeconds / guests.Length, MoveTime));
        }
        moved = null;
    }

    IEnumerator<Wait> Clear(CafeTable table)
    {
        Now = Duty.ToClear;
        TakeTray();
        yield return Wait.For(WalkTo(table.Stand, (table.Centre - table.Stand).Yaw()));
        Now = Duty.Clearing;
        var each = ClearSeconds / table.dirty.Count;
        while (table.dirty is [.., var used])
        {
            // The guest may still be putting it down.
            yield return Wait.Until(() => used.IsDestroyed || !used.IsLifted);
            table.dirty.Remove(used);
            if (used.IsDestroyed)
                continue;
            moved = used.Node;
            PutOnTray(used, MoveTime).Then(() => Sounds.cupDown.Play(tray.WorldPosition, 0.85f));
            yield return Wait.Seconds(table.dirty.Count > 0 ? each : MoveTime);
        }
        moved = null;
    }

    CafeTable? NearestDirty()
    {
        CafeTable? nearest = null;
        for (var i = 0; i < tables.Count; i++)
        {
            if (tables[i].dirty.Count > 0 && (nearest == null || WayTo(tables[i]) < WayTo(nearest)))
                nearest = tables[i];
        }
        return nearest;
    }

    float WayTo(CafeTable table) => Geometry.FlatDistance(table.Stand, Node.WorldPosition);

    /// <summary>
    /// Walks to a place and turns to this angle. If the player is in the way, the keeper stops next to them. If they can't get anywhere
    /// near, they are teleported to the goal after a while.
    /// </summary>
    IEnumerator<Wait> WalkTo(Vector3 goal, float yaw)
    {
        var (walker, givesUp) = (movement.Walker, Clock.Now + WalkGiveUp);
        movement.GoToPosition(goal);
        yield return Wait.Until(() => walker.HasArrived || movement.IsHeldUpAtGoal || movement.IsLost || Clock.Now > givesUp);
        if (!movement.HasReachedPosition(goal, 1.5f))
            walker.PlaceAt(goal);
        walker.Forget();
        var turn = MathF.Abs(Geometry.AngleTo(Node.WorldRotation.Yaw(), yaw));
        yield return Wait.For(Node.TurnTo(Geometry.Turn(yaw), turn / 400).Ease(Ease.SineInOut));
    }

    void TakeTray()
    {
        if (tray.Active)
            return;
        hands.Arms = ("rig:RightShoulder", "HoldTray");
        (tray.Active, tray.Scale) = (true, new(0.01f));
        tray.ScaleTo(Vector3.One, ScaleTrayTime).Wait(ScaleTrayTime).Ease(Ease.CubicOut);
    }

    /// <summary>Puts a treat on the tray. Three fit next to each other, and more are stacked on top.</summary>
    Tween PutOnTray(Treat treat, double seconds)
    {
        var turn = Geometry.Turn(120 * onTray.Count);
        var place = turn.Forward() * AroundTray + new Vector3(0, TrayTop + Stacked * (onTray.Count / TreatsPerLayer), 0);
        onTray.Add(treat);
        if (treat.Node.Parent == null)
            tray.Add(treat.Node.At(place));
        else
            treat.Node.PickUpTo(tray);
        // The cut-scene of an upgrade may hide the keeper by making them tiny. Relative to them, the treat would be huge, and would stay so
        // for a moment after the scene.
        treat.Node.Scale = Vector3.One;
        return treat.Node.HopTo(place, turn, 1, seconds > 0 ? 0.1f : 0, seconds);
    }

    IEnumerator<Wait> DropTray()
    {
        if (!tray.Active)
            yield break;
        yield return Wait.For(tray.ScaleTo(new(0.01f), ScaleTrayTime));
        foreach (var treat in onTray)
            treat.Node.Destroy();
        onTray.Clear();
        tray.Active = false;
        hands.Arms = null;
    }

    // The free hand follows the treat that is being moved, as far as the arm reaches.
    protected override void LateUpdate()
    {
        if (moved.Alive() is { } treat)
            hand = handShare == 0 ? treat.WorldPosition : Vector3.Lerp(hand, treat.WorldPosition, Geometry.CatchUp(20, Clock.Delta));
        handShare = Geometry.Towards(handShare, moved == null ? 0 : 1, HandSpeed * Clock.Delta);
        if (handShare == 0)
            return;
        bones.Turn("rig:Head", 0, 15 * handShare);
        bones.Reach("rig:LeftHand", hand + Vector3.Transform(new(-0.08f, 0.08f, -0.15f), Node.WorldRotation), Geometry.Smooth(handShare));
    }
}

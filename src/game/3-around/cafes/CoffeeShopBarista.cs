using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The barista of the coffee shop. They make the coffee that a table orders, serve it on a tray and clear the used cups.</summary>
public sealed class CoffeeShopBarista(Spot counter, Spot machine, IReadOnlyList<CafeTable> tables) : Component
{
    public enum Duty { AtCounter, Making, ToTable, Serving, ToCounter, ToClear, Clearing }

    const float Speed = 1.45f;
    const double MakeSeconds = 2.6, ServeSeconds = 0.9, ClearSeconds = 0.7, WalkGiveUp = 25;
    const double MoveCupTime = 0.45, ScaleTrayTime = 0.2; // seconds
    const int CupsPerLayer = 3;
    const float TrayTop = 0.02f, AroundTray = 0.15f, Stacked = 0.127f, HandSpeed = 5;

    readonly List<CafeTable> orders = [];
    readonly List<CoffeeCup> onTray = [];
    readonly Node tray = Game.App.Assets.Model("cafes/tray").Make();
    AIMovement movement = null!;
    Animator animator = null!;
    Bones bones = null!;
    Node? movedCup;
    Vector3 hand;
    float handShare;

    public Duty Now { get; private set; }

    Chance Chance => App.Random("barista");

    public static CoffeeShopBarista Make(Spot counter, Spot machine, IReadOnlyList<CafeTable> tables)
    {
        var person = Townspeople.Make("cafes/barista", Speed, HarbourPatron.Gait, "cafes/clips", new Motion("Brew") { Fade = 0.3f });
        Townspeople.LetIn(person);
        person.Get<Walker>()!.Priority = 1; // guests make way for a full tray
        return person.Add(new CoffeeShopBarista(counter, machine, tables));
    }

    protected override void Created()
    {
        movement = Get<CustomerMovement>()!;
        animator = Get<Animator>()!;
        bones = Get<Bones>()!;
        movement.Walker.PlaceAt(counter.Place, counter.Yaw);
        tray.Active = false;
        bones.Hold(tray, "rig:RightHold");
    }

    protected override void Started() => Run(Work());

    public void Order(CafeTable table)
    {
        if (!orders.Contains(table))
            orders.Add(table);
    }

    IEnumerator<Wait> Work()
    {
        while (true)
        {
            Now = Duty.AtCounter;
            var nextFidget = Clock.Now;
            while (orders.Count == 0 && NearestDirty() == null)
            {
                if (Clock.Now >= nextFidget)
                {
                    nextFidget = Clock.Now + Chance.Between(4, 8);
                    var aside = Chance.Happens(0.5f) ? 0 : Chance.Between(-50, 50);
                    Node.TurnTo(Geometry.Turn(counter.Yaw + aside), 0.6).Ease(Ease.SineInOut);
                }
                yield return Wait.Frame;
            }
            orders.RemoveAll(table => !table.AwaitsCoffee);
            // A table is only served after the cups of its previous guests have been cleared.
            if (orders is [{ dirty.Count: 0 } next, ..])
            {
                orders.RemoveAt(0);
                yield return Wait.For(Serve(next));
            }
            // The barista clears tables on the way back to the counter. With separate trips, orders would pile up.
            while (onTray.Count <= CupsPerLayer && (orders.Find(table => table.dirty.Count > 0) ?? NearestDirty()) is { } used)
                yield return Wait.For(Clear(used));

            Now = Duty.ToCounter;
            var home = orders.Count > 0 ? machine : counter;
            yield return Wait.For(WalkTo(home.Place, home.Yaw));
            yield return Wait.For(DropTray());
        }
    }

    IEnumerator<Wait> Serve(CafeTable table)
    {
        Now = Duty.Making;
        yield return Wait.For(WalkTo(machine.Place, machine.Yaw));
        animator.Play("Brew");
        Sounds.espresso.Play(Node.WorldPosition + Node.Forward + Vector3.UnitY);
        yield return Wait.Seconds(MakeSeconds);
        animator.Play("Idle", 0.3f);
        if (!table.AwaitsCoffee)
            yield break;
        TakeTray();
        foreach (var _ in table.guests)
            PutOnTray(CoffeeCup.Make(Chance), 0);

        Now = Duty.ToTable;
        yield return Wait.For(WalkTo(table.Stand, (table.Centre - table.Stand).Yaw()));
        Now = Duty.Serving;
        // The cups are handed out one after the other, and guests may leave meanwhile.
        var guests = table.guests.ToArray();
        foreach (var guest in guests)
        {
            if (!table.guests.Contains(guest) || onTray is not [.., var cup])
                break;
            onTray.Remove(cup);
            movedCup = cup.Node;
            cup.SetDown(table, guest.Seat, MoveCupTime, Chance).Then(() =>
            {
                Sounds.cupDown.Play(cup.Node.WorldPosition);
                if (table.guests.Contains(guest))
                    guest.Manners.Take(cup);
            });
            yield return Wait.Seconds(Math.Max(ServeSeconds / guests.Length, MoveCupTime));
        }
        movedCup = null;
    }

    IEnumerator<Wait> Clear(CafeTable table)
    {
        Now = Duty.ToClear;
        TakeTray();
        yield return Wait.For(WalkTo(table.Stand, (table.Centre - table.Stand).Yaw()));
        Now = Duty.Clearing;
        var each = ClearSeconds / table.dirty.Count;
        while (table.dirty is [.., var cup])
        {
            // The guest may still be putting the cup down.
            yield return Wait.Until(() => cup.IsDestroyed || !cup.IsLifted);
            table.dirty.Remove(cup);
            if (cup.IsDestroyed)
                continue;
            movedCup = cup.Node;
            PutOnTray(cup, MoveCupTime).Then(() => Sounds.cupDown.Play(tray.WorldPosition, 0.85f));
            yield return Wait.Seconds(table.dirty.Count > 0 ? each : MoveCupTime);
        }
        movedCup = null;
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
    /// Walks to a place and turns to this angle. If the player is in the way, the barista stops next to them. If they can't get anywhere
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
        animator.PlayOn("rig:RightShoulder", "HoldTray");
        (tray.Active, tray.Scale) = (true, new(0.01f));
        tray.ScaleTo(Vector3.One, ScaleTrayTime).Wait(ScaleTrayTime).Ease(Ease.CubicOut);
    }

    /// <summary>Puts a cup on the tray. Three fit next to each other, and more are stacked on top.</summary>
    Tween PutOnTray(CoffeeCup cup, double seconds)
    {
        var turn = Geometry.Turn(120 * onTray.Count);
        var place = turn.Forward() * AroundTray + new Vector3(0, TrayTop + Stacked * (onTray.Count / CupsPerLayer), 0);
        onTray.Add(cup);
        if (cup.Node.Parent == null)
            tray.Add(cup.Node.At(place));
        else
            cup.Node.PickUpTo(tray);
        return cup.Node.HopTo(place, turn, 1, seconds > 0 ? 0.1f : 0, seconds);
    }

    IEnumerator<Wait> DropTray()
    {
        if (!tray.Active)
            yield break;
        yield return Wait.For(tray.ScaleTo(new(0.01f), ScaleTrayTime));
        foreach (var cup in onTray)
            cup.Node.Destroy();
        onTray.Clear();
        tray.Active = false;
        animator.PlayOn("rig:RightShoulder", null);
    }

    // The free hand follows the cup that is being moved, as far as the arm reaches.
    protected override void LateUpdate()
    {
        if (movedCup.Alive() is { } cup)
            hand = handShare == 0 ? cup.WorldPosition : Vector3.Lerp(hand, cup.WorldPosition, Geometry.CatchUp(20, Clock.Delta));
        handShare = Geometry.Towards(handShare, movedCup == null ? 0 : 1, HandSpeed * Clock.Delta);
        if (handShare == 0)
            return;
        bones.Turn("rig:Head", 0, 15 * handShare);
        bones.Reach("rig:LeftHand", hand + Vector3.Transform(new(-0.08f, 0.08f, -0.15f), Node.WorldRotation), Geometry.Smooth(handShare));
    }
}

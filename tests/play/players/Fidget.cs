using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// A shopkeeper with a cat on the keyboard and a loose power plug. Plays the station, uses random things, presses random keys and
/// restarts the game. Throws if the game logs an error, loses something or doesn't give the controls back.
/// </summary>
public sealed class Fidget(Visitor visitor)
{
    const double LongestDay = 1500, LongestStandstill = 45; // seconds

    // Keys that are used by several areas are in the list several times, so they are pressed more often.
    static readonly string[] keys =
    [
        .. Startup.Areas.SelectMany(area => area.Keys).SelectMany(binding => binding.Keys).Where(key => key != "F11"),
        .. Enumerable.Repeat("Escape", 8), "Tab", "N", "5", "0", ".",
    ];
    static readonly Vector2[] sizes = [new(960, 540), new(1280, 720), new(1024, 1024), new(3440, 1440)];

    /// <summary>Thrown between two frames to interrupt the current job.</summary>
    sealed class Interrupted : Exception;

    readonly Chance luck = new(visitor.Visit.Seed, $"fidget from day {The.Day.day}");
    readonly Shopkeeper shopkeeper = new(visitor);
    Holdings owned;
    DayTotals books;
    int carried;
    double binnedAt;
    long catComes, catGoes;

    static SimulationPlayer Player => The.Player.playerScript;
    App App => visitor.App;

    /// <summary>Restarts the game now and then. Without restarts, anything that piles up in a running game has time to show.</summary>
    public bool HasLoosePlug { get; init; } = true;

    public void PlayDays(int days)
    {
        (owned, books) = (Holdings.Now, DayStatistics.Today);
        for (var last = The.Day.day + days; The.Day.day < last;)
        {
            for (var (day, played) = (The.Day.day, 0.0); The.Day.day == day;)
            {
                Require(played < LongestDay, "Every day can be ended.");
                var began = App.Real.Now;
                WorkForAWhile();
                played += App.Real.Now - began;
                CheckThatNobodyIsStuck();
                if (HasLoosePlug && luck.Happens(0.06f))
                    Restart();
                CalmDown();
            }
        }
        visitor.Stepped = null;
    }

    /// <summary>Ignores people close to the player, because they may be waiting for the player to step aside.</summary>
    void CheckThatNobodyIsStuck()
    {
        var stuck = visitor.Station!.InChildren<Walker>().FirstOrDefault(walker =>
            walker is { IsLive: true, Stuck: > LongestStandstill } && Vector3.Distance(walker.Place, Player.Node.WorldPosition) > 2);
        Require(stuck == null, $"Nobody is stuck. ({stuck?.Node.Name} is, at {stuck?.Place}.)");
        Require(visitor.Station.InChildren<WaitForGraph>().Single().LongestWait < LongestStandstill, "No car waits too long.");
    }

    /// <summary>Uses random things and presses random keys, then releases all of them.</summary>
    public void FoolAround()
    {
        for (var times = 0; times < 3; times++)
        {
            try
            {
                if (!OnboardingModalScope.AnyModalOpen && Player.state == SimulationPlayer.States.None)
                    UseSomething();
            }
            catch (PlayException)
            {
                // The player can't get there.
            }
            for (var paws = 0; paws < 25; paws++)
            {
                PressSomething();
                visitor.Wait(0.1);
            }
            App.Input.Cancel();
        }
        if (PlayerVisit.IsVisiting)
            CalmDown();
    }

    /// <summary>Works for some seconds. In the last frames, the cat presses random keys, and then the work is interrupted.</summary>
    void WorkForAWhile()
    {
        catComes = App.Frame + luck.Whole(1, 900);
        catGoes = catComes + luck.Whole(1, 150);
        visitor.Stepped = () =>
        {
            Watch();
            if (App.Frame >= catGoes)
                throw new Interrupted();
            while (App.Frame >= catComes && luck.Happens(0.3f))
                PressSomething();
        };
        try
        {
            if (luck.Happens(0.2f))
                UseSomething();
            shopkeeper.WorkUntil(() => The.Day.JobsDone, 60);
            catGoes = (catComes = App.Frame + luck.Whole(1, 30)) + 300;
            visitor.Tap("N");
            visitor.Wait(10);
        }
        catch (Exception problem) when (problem is Interrupted or PlayException)
        {
            // If this is the game's fault, CalmDown will notice.
        }
        visitor.Stepped = Watch;
    }

    /// <summary>Walks to a random thing and uses it.</summary>
    void UseSomething()
    {
        var thing = luck.Pick(visitor.Station!.InChildren<InteractableObject>().Where(each => each.IsLive).ToList()).Node;
        visitor.WalkTo(thing.WorldPosition, luck.Between(0.5f, 3));
        visitor.Aim(thing.WorldPosition);
        catGoes = (catComes = App.Frame + luck.Whole(0, 40)) + luck.Whole(1, 150);
        visitor.Use(hold: luck.Between(0, 2));
        visitor.Wait(5);
    }

    void PressSomething()
    {
        App.Leave = () => { }; // the cat must not close the game
        var place = App.Size * new Vector2(luck.Next(), luck.Next());
        switch (luck.Whole(0, 20))
        {
            case < 10:
                App.Input.Press(luck.Pick(keys));
                break;
            case < 12:
                visitor.Press(luck.Pick(keys));
                break;
            case < 15:
                var buttons = App.Interface.Canvases.SelectMany(Sight.Below).OfType<Button>().Where(button => button.IsVisible).ToList();
                Click(buttons.Count > 0 ? luck.Pick(buttons).OnScreen.Centre : place, luck.Happens(0.5f) ? Pointer.Mouse : 0);
                break;
            case 15:
                App.Input.Send(new(luck.Happens(0.5f) ? DeviceEventKind.PointerPressed : DeviceEventKind.PointerReleased)
                { Place = place, Button = 1 });
                break;
            case 16:
                App.Input.Send(new(DeviceEventKind.PointerMoved) { Place = place, Moved = place - App.Size / 2 });
                break;
            case 17:
                App.SetFocus(focus: false, paused: luck.Happens(0.5f));
                App.SetFocus(focus: true);
                break;
            case 18 when luck.Happens(0.2f):
                App.Resize(luck.Pick(sizes));
                break;
            case 19 when luck.Happens(0.1f):
                Loc.Set(luck.Pick(Loc.Codes));
                break;
            case 19 when StationOpening.StationReady:
                App.Step(luck.Between(0.05f, 1)); // a very long frame, as on a busy machine
                if (visitor.Stepped != null)
                    Watch();
                break;
        }
    }

    void Click(Vector2 place, int pointer)
    {
        App.Input.Send(new(DeviceEventKind.PointerPressed) { PointerId = pointer, Place = place, Button = 1 });
        App.Input.Send(new(DeviceEventKind.PointerReleased) { PointerId = pointer, Place = place, Button = 1 });
    }

    /// <summary>Checks what has to be true in every frame.</summary>
    void Watch()
    {
        Require(!App.Log.Errors.Any(), "The game logs no errors.");
        Require(Player.Node.WorldPosition.Y is > -0.5f and < 2, "The player stays on the ground.");
        var (now, box) = (Holdings.Now, The.Player.playersCurrentProductBoxInHand);
        var (goods, litres, cents) = (now.Goods - owned.Goods, now.Litres - owned.Litres, now.Cents - owned.Cents);
        var binned = goods < 0 && box == null && goods == -carried;
        if (binned)
            binnedAt = App.Real.Now;
        // A sale and an order can happen in the same frame. Then the balance alone shows neither.
        var today = DayStatistics.Today;
        var (paid, earned) = (cents < 0 || today.Cost < books.Cost, cents > 0 || today.Income > books.Income);
        if ((goods > 0 || litres > 0) && !paid || (goods < 0 && !binned || litres < 0) && !earned || now.Cents < 0 || now.Energy < 0)
            Require(false, $"Goods and fuel are always paid for. ({owned} became {now}.)");
        (owned, books, carried) = (now, today, box?.items.Count ?? 0);

        if (OnboardingModalScope.Top is { } top && App.Interface.At(App.Size / 2) is [var front, ..])
            Require(front.IsPartOf(top.Node), "The window that takes the keys is the one in front.");
    }

    void Restart()
    {
        // Goods in the bin are saved a second later.
        visitor.Until(() => App.Real.Now > binnedAt + 1.1, 2);
        visitor.Stepped = null;
        App.Quitting.Add(() => owned = Holdings.Now);
        var heldByCrews = HarbourCrews.Active?.shoppers.Sum(shopper => shopper.hasPaid ? 0 : shopper.goods.Count) ?? 0;
        Leave();
        // Sometimes, the game closes again while it is still loading.
        for (visitor.ComeBack(); luck.Happens(0.4f); visitor.ComeBack())
        {
            for (var frames = luck.Whole(60, 90); frames > 0 && !StationOpening.StationReady; frames--)
            {
                PressSomething();
                visitor.Step();
            }
            Leave();
        }
        visitor.WaitForStation();
        // Goods that boat crews held go back onto the shelves. If the stocker has already filled the gap, they are sold.
        var found = Holdings.Now;
        if (found.Goods < owned.Goods && found.Goods >= owned.Goods - heldByCrews && found.Cents > owned.Cents)
            owned = owned with { Goods = found.Goods, Cents = found.Cents };
        Require(found == owned, $"A restart keeps everything. ({owned} became {found}.)");
        (carried, binnedAt) = (0, 0);
        visitor.Stepped = Watch;
    }

    void Leave()
    {
        if (luck.Happens(0.4f))
            visitor.Quit();
        else
            visitor.Kill();
        if (App.Log.Errors.FirstOrDefault() is { } error)
            throw new InvalidOperationException(error);
    }

    /// <summary>Checks that Escape and a click are always enough to get back to the game.</summary>
    void CalmDown()
    {
        visitor.Step();
        App.Input.Cancel();
        visitor.Wait(Adverts.Fullscreen.Any && luck.Happens(0.5f) ? 21 : 0.05);
        for (var tries = 0;
            OnboardingModalScope.AnyModalOpen || The.Day.IsChanging || Player.state != SimulationPlayer.States.None
            || !App.Input.CapturesMouse || The.Player.controller.IsHeldStill; // a click may have woken a worker
            tries++)
        {
            Require(tries < 40, "Windows close, counters are left, and the mouse looks around again.");
            if (!OnboardingModalScope.AnyModalOpen && CheckoutPaymentScreens.AnyOpen)
                shopkeeper.ServeOnce();
            else if (OnboardingModalScope.AnyModalOpen || Player.state != SimulationPlayer.States.None)
                visitor.Tap("Escape");
            else if (!App.Input.CapturesMouse)
                visitor.Click(App.Size * new Vector2(0.5f, luck.Between(0.3f, 0.9f)));
            visitor.Wait(0.3);
        }
        var hud = The.Hud;
        Require(!The.Player.controller.IsHeldStill && The.Player.rayController.On, "The player can walk and aim.");
        Require(hud.shop.IsVisible && hud.settings.IsVisible && !CheckoutPaymentScreens.AnyOpen, "The HUD is back.");
        Require(!The.Day.stopTimer, "The day goes on.");
        if (Player.gasPomp != null)
            visitor.Tap("X");
        if (PlayerVisit.IsInside) // the day doesn't go on in the casino
            new Gambler(visitor).PassTheDoor();
    }

    void Require(bool holds, string what)
    {
        if (holds)
            return;
        var facts = ((string[])
            ["day", "clock", "frame", "place", "state", "window", "cursor", "hands", "jobs", "fuel", "tanker", "errors"])
            .Select(name => $"{name}: {Facts.Read(visitor, name)}");
        throw new InvalidOperationException($"This should always be true: {what}\n{string.Join(" · ", facts)}");
    }
}

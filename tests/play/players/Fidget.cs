using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// A shopkeeper with a cat on his keyboard and a loose plug. He minds the station, tries out what he sees, and is broken off at any
/// frame. Whatever a game must not answer with throws.
/// </summary>
public sealed class Fidget(Visitor visitor)
{
    const double LongestDay = 1500, LongestStandstill = 45;

    // A key that many areas use is hit more often.
    static readonly string[] keys =
    [
        .. Startup.Areas.SelectMany(area => area.Keys).SelectMany(binding => binding.Keys).Where(key => key != "F11"),
        .. Enumerable.Repeat("Escape", 8), "Tab", "N", "5", "0", ".",
    ];
    static readonly Vector2[] sizes = [new(960, 540), new(1280, 720), new(1024, 1024), new(3440, 1440)];

    /// <summary>Ends whatever he was about, from between two frames.</summary>
    sealed class BrokenOff : Exception;

    readonly Chance luck = new(visitor.Visit.Seed, $"fidget from day {The.Day.day}");
    readonly Shopkeeper shopkeeper = new(visitor);
    Holdings owned;
    DayTotals books;
    int carried;
    double binnedAt;
    long catComes, catGoes;

    static SimulationPlayer Player => The.Player.playerScript;
    App App => visitor.App;

    /// <summary>Without a loose plug, whatever piles up in a running game has time to show.</summary>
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
                Spell();
                played += App.Real.Now - began;
                LookForTheStuck();
                if (HasLoosePlug && luck.Happens(0.06f))
                    Restart();
                CalmDown();
            }
        }
        visitor.Stepped = null;
    }

    /// <summary>Whoever waits for the player to step aside does not count.</summary>
    void LookForTheStuck()
    {
        var stuck = visitor.Station!.InChildren<Walker>().FirstOrDefault(walker =>
            walker is { IsLive: true, Stuck: > LongestStandstill } && Vector3.Distance(walker.Place, Player.Node.WorldPosition) > 2);
        Require(stuck == null, $"Everybody gets on, but not {stuck?.Node.Name} at {stuck?.Place}.");
        Require(visitor.Station.InChildren<WaitForGraph>().Single().LongestWait < LongestStandstill, "No car stands without need.");
    }

    /// <summary>Uses the wrong things and presses the wrong keys, and then lets go of everything.</summary>
    public void FoolAround()
    {
        for (var times = 0; times < 3; times++)
        {
            try
            {
                if (!OnboardingModalScope.AnyModalOpen && Player.state == SimulationPlayer.States.None)
                    TryOut();
            }
            catch (PlayException)
            {
                // He can't get there.
            }
            for (var paws = 0; paws < 25; paws++)
            {
                Paw();
                visitor.Wait(0.1);
            }
            App.Input.Cancel();
        }
        if (PlayerVisit.IsVisiting)
            CalmDown();
    }

    /// <summary>Some seconds of work, the last frames of them with the cat.</summary>
    void Spell()
    {
        catComes = App.Frame + luck.Whole(1, 900);
        catGoes = catComes + luck.Whole(1, 150);
        visitor.Stepped = () =>
        {
            Watch();
            if (App.Frame >= catGoes)
                throw new BrokenOff();
            while (App.Frame >= catComes && luck.Happens(0.3f))
                Paw();
        };
        try
        {
            if (luck.Happens(0.2f))
                TryOut();
            shopkeeper.WorkUntil(() => The.Day.JobsDone, 60);
            catGoes = (catComes = App.Frame + luck.Whole(1, 30)) + 300;
            visitor.Tap("N");
            visitor.Wait(10);
        }
        catch (Exception problem) when (problem is BrokenOff or PlayException)
        {
            // What is wrong with the game shows once he is calm again.
        }
        visitor.Stepped = Watch;
    }

    /// <summary>Walks to anything and uses it, throws what he carries, or just stands in the way.</summary>
    void TryOut()
    {
        var thing = luck.Pick(visitor.Station!.InChildren<InteractableObject>().Where(each => each.IsLive).ToList()).Node;
        visitor.WalkTo(thing.WorldPosition, luck.Between(0.5f, 3));
        visitor.Aim(thing.WorldPosition);
        catGoes = (catComes = App.Frame + luck.Whole(0, 40)) + luck.Whole(1, 150);
        visitor.Use(hold: luck.Between(0, 2));
        visitor.Wait(5);
    }

    void Paw()
    {
        App.Leave = () => { }; // when the game ends is not for paws to say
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
                App.Attend(focus: false, paused: luck.Happens(0.5f));
                App.Attend(focus: true);
                break;
            case 18 when luck.Happens(0.2f):
                App.Resize(luck.Pick(sizes));
                break;
            case 19 when luck.Happens(0.1f):
                Loc.Set(luck.Pick(Loc.Codes));
                break;
            case 19 when StationOpening.StationReady:
                App.Step(luck.Between(0.05f, 1)); // the machine stumbles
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

    /// <summary>What holds in every frame.</summary>
    void Watch()
    {
        Require(!App.Log.Errors.Any(), "Nothing goes wrong.");
        Require(Player.Node.WorldPosition.Y is > -0.5f and < 2, "He stays on the ground.");
        var (now, box) = (Holdings.Now, The.Player.playersCurrentProductBoxInHand);
        var (goods, litres, cents) = (now.Goods - owned.Goods, now.Litres - owned.Litres, now.Cents - owned.Cents);
        var binned = goods < 0 && box == null && goods == -carried;
        if (binned)
            binnedAt = App.Real.Now;
        // A sale and an order may fall into one frame, and then the balance alone tells of neither.
        var today = DayStatistics.Today;
        var (paid, earned) = (cents < 0 || today.Cost < books.Cost, cents > 0 || today.Income > books.Income);
        if ((goods > 0 || litres > 0) && !paid || (goods < 0 && !binned || litres < 0) && !earned || now.Cents < 0 || now.Energy < 0)
            Require(false, $"Nothing comes or goes without its price, but {owned} became {now}.");
        (owned, books, carried) = (now, today, box?.items.Count ?? 0);

        if (OnboardingModalScope.Top is { } top && App.Interface.At(App.Size / 2) is [var front, ..])
            Require(front.IsPartOf(top.Node), "The window that takes the keys is the one in front.");
    }

    void Restart()
    {
        // Rubbish is saved with a second's delay.
        visitor.Until(() => App.Real.Now > binnedAt + 1.1, 2);
        visitor.Stepped = null;
        App.Quitting.Add(() => owned = Holdings.Now);
        var heldByCrews = HarbourCrews.Active?.shoppers.Sum(shopper => shopper.hasPaid ? 0 : shopper.goods.Count) ?? 0;
        Leave();
        // Now and then he is gone again before the cover lifts.
        for (visitor.ComeBack(); luck.Happens(0.4f); visitor.ComeBack())
        {
            for (var frames = luck.Whole(60, 90); frames > 0 && !StationOpening.StationReady; frames--)
            {
                Paw();
                visitor.Step();
            }
            Leave();
        }
        visitor.WaitForStation();
        // What a crew held goes back onto the shelves, or is sold where the stocker has filled its gap.
        var found = Holdings.Now;
        if (found.Goods < owned.Goods && found.Goods >= owned.Goods - heldByCrews && found.Cents > owned.Cents)
            owned = owned with { Goods = found.Goods, Cents = found.Cents };
        Require(found == owned, $"He finds what he left: {owned}, not {found}.");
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

    /// <summary>With Escape and a click, the game is always his again.</summary>
    void CalmDown()
    {
        visitor.Step();
        App.Input.Cancel();
        visitor.Wait(Adverts.Fullscreen.Any && luck.Happens(0.5f) ? 21 : 0.05);
        for (var tries = 0;
            OnboardingModalScope.AnyModalOpen || The.Day.IsChanging || Player.state != SimulationPlayer.States.None
            || !App.Input.CapturesMouse || The.Player.controller.IsHeldStill; // a click may have woken a sleeper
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
        Require(!The.Player.controller.IsHeldStill && The.Player.rayController.On, "He can walk and aim.");
        Require(hud.shop.IsVisible && hud.settings.IsVisible && !CheckoutPaymentScreens.AnyOpen, "The HUD is back.");
        Require(!The.Day.stopTimer, "The day goes on.");
        if (Player.gasPomp != null)
            visitor.Tap("X");
        if (PlayerVisit.IsInside) // he has strayed in, and there the day stands still
            new Gambler(visitor).PassTheDoor();
    }

    void Require(bool holds, string what)
    {
        if (holds)
            return;
        var facts = ((string[])
            ["day", "clock", "frame", "place", "state", "window", "cursor", "hands", "jobs", "fuel", "tanker", "errors"])
            .Select(name => $"{name}: {Facts.Read(visitor, name)}");
        throw new InvalidOperationException($"{what}\n{string.Join(" · ", facts)}");
    }
}

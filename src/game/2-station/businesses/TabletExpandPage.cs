using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The businesses that are for sale, as a strip of cards that scrolls sideways.</summary>
public sealed class TabletExpandPage : TabletPage
{
    const float Gap = 20, Step = ExpansionCard.CardWidth + Gap, Rim = 10, ArrowSize = 64;
    const float GlideTime = 0.12f;
    const int CardsInSight = 4;
    const string AtStation = "Open new businesses at your station", AtMarina = "Open new businesses at your marina and in town";

    readonly ExpansionCard[] cards;
    readonly Scroll scroll;
    readonly Label levelLabel;
    readonly TabletButton arrowLeft, arrowRight;
    readonly Badge readyBeyond; // the number of businesses further to the right that can be bought
    float? glideTo;
    float glideSpeed;

    public TabletExpandPage() : base("Expand", "Expand", AtStation)
    {
        var level = Add(new Panel(White with { Radius = 32 })).Put(1218, 6, 210, 64);
        level.Add(Icon("Star")).Put(14, 12, 40, 40);
        levelLabel = level.Add(new Label("", Text(24, Ink))).Put(62, 0, 136, 64);

        scroll = Add(new Scroll(new Row { Gap = Gap, Padding = new(Rim, 6, Rim, 16) }, "Tablet expand cards") { WheelStep = 140 })
            .Put(10, 96, CardsInSight * Step - Gap + 2 * Rim, ExpansionCard.CardHeight + 22);
        cards = [.. StationExpansionCatalog.entries.Select(entry => scroll.Content.Add(new ExpansionCard(entry)))];
        arrowLeft = Arrow("left", 24, -1);
        arrowRight = Arrow("right", 1424, 1);
        readyBeyond = arrowRight.Add(new Badge());
        Add(new Watcher(this));
    }

    /// <summary>The page's button at the side of the tablet.</summary>
    public static TabletEntry Entry { get; } = new("Expand", "Expand", 50) { Page = () => new TabletExpandPage(), Fit = AddBadge };

    /// <summary>True if the shop offers the business. The boat market's shop only has those of the marina and the town.</summary>
    static bool IsOffered(StationExpansionCatalog.Entry entry, bool atHarbour) =>
        !atHarbour || entry.atMarina || entry.isRentedOut;

    /// <summary>Adds a badge with the number of businesses that the player's level allows them to buy.</summary>
    static void AddBadge(TabletTab tab)
    {
        var (badge, shownReady) = (tab.Add(new Badge { Size = new(40), Active = false }), 0);
        tab.Add(new EachFrame(() =>
        {
            var ready = 0;
            foreach (var entry in StationExpansionCatalog.entries)
            {
                if (IsOffered(entry, tab.InHarbourShop)
                    && StationExpansions.StateOf(entry, The.Stars.level) == StationExpansions.State.Ready)
                    ready++;
            }
            if (ready != shownReady)
                badge.Text = (shownReady = ready).ToString();
            badge.Active = ready > 0 && !tab.Selected;
        }));
    }

    public override void SetHarbour(bool on)
    {
        Subtitle = on ? AtMarina : AtStation;
        foreach (var card in cards)
            card.Active = IsOffered(card.entry, on);
        Rewind();
    }

    void Rewind() => (glideTo, scroll.Moved) = (null, 0);

    /// <summary>Scrolls until the whole card of this business is visible.</summary>
    public void Focus(string id)
    {
        App.Interface.LayoutNow();
        if (ScrollPositionFor(id) is { } offset)
            (glideTo, scroll.Moved) = (null, offset);
    }

    /// <summary>Returns the button that buys the business, and scrolls smoothly to it. For lessons that point at the button.</summary>
    public Button? UnlockButton(string id)
    {
        if (Array.Find(cards, card => card.entry.id == id)?.unlock is not { IsActive: true } button)
            return null;
        glideTo = ScrollPositionFor(id);
        return button;
    }

    /// <summary>The nearest scroll position that shows the whole card. Null if the business has none.</summary>
    float? ScrollPositionFor(string id)
    {
        var left = 0f;
        foreach (var card in cards)
        {
            if (card.Active && card.entry.id == id)
                return Math.Clamp(glideTo ?? scroll.Moved, left - (CardsInSight - 1) * Step, left);
            left += card.Active ? Step : 0;
        }
        return null;
    }

    TabletButton Arrow(string side, float middle, int way)
    {
        var arrow = Add(new TabletButton("Tablet expand arrow " + side, White with { Radius = ArrowSize / 2 },
            () => glideTo = MathF.Round((glideTo ?? scroll.Moved) / Step + way) * Step));
        arrow.Add(new Shape((pen, size) =>
            pen.Line([size / 2 + new Vector2(-6 * way, -13), size / 2 + new Vector2(7 * way, 0),
                size / 2 + new Vector2(-6 * way, 13)], 7, Blue)));
        return arrow.Put(middle - ArrowSize / 2, 205, ArrowSize, ArrowSize);
    }

    void Tick(float delta)
    {
        levelLabel.Show($"Level {The.Stars.level}");
        var beyond = 0;
        foreach (var card in cards)
        {
            card.Tick();
            if (card.unlock != null && ScrollPositionFor(card.entry.id) > (glideTo ?? scroll.Moved) + 1)
                beyond++;
        }
        (readyBeyond.Count, readyBeyond.Active) = (beyond, beyond > 0);
        if (glideTo is { } wanted)
        {
            var goal = Math.Clamp(wanted, 0, scroll.Range);
            var next = Geometry.Follow(scroll.Moved, goal, ref glideSpeed, GlideTime, delta);
            (scroll.Moved, glideTo) = MathF.Abs(next - goal) < 0.5f ? (goal, (float?)null) : (next, goal);
        }
        (arrowLeft.Active, arrowRight.Active) = (scroll.Moved > 1, scroll.Moved < scroll.Range - 1);
    }

    sealed class Watcher(TabletExpandPage page) : Component
    {
        protected override void Disabled() => page.Rewind();
        protected override void LateUpdate() => page.Tick(Clock.Delta);
    }
}

/*
 * Shows a card for each business on offer and moves the strip that holds them. The arrows and
 * UnlockButton only set glideTo; Tick, run by Watcher in each late update, eases the strip there
 * and clears the goal on arrival, while Focus jumps at once. Entry makes the tablet's button apart
 * from the page, but counts over the same Offered filter, so badge and cards speak of the same
 * businesses.
 */
using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The businesses that are for sale, card beside card on a strip that moves sideways.</summary>
public sealed class TabletExpandPage : TabletPage
{
    const float Gap = 20, Step = ExpansionCard.CardWidth + Gap, Rim = 10, ArrowSize = 64;
    const float GlideTime = 0.12f;

    /// <summary>
    /// In strip order: a card's index times Step is the offset that puts it leftmost, which
    /// Revealing relies on.
    /// </summary>
    readonly ExpansionCard[] cards;
    readonly Scroll scroll;
    readonly Label levelLabel;
    readonly TabletButton arrowLeft, arrowRight;
    /// <summary>
    /// Null while no glide is under way. It may lie past either end of the strip until Tick clamps
    /// it.
    /// </summary>
    float? glideTo;
    float glideSpeed;

    /// <param name="harbour">Only the businesses of the marina and the town.</param>
    public TabletExpandPage(bool harbour = false) : base("Expand", "Expand",
        harbour ? "Open new businesses at your marina and in town" : "Open new businesses at your station")
    {
        var level = Add(new Panel(White with { Radius = 32 })).Put(1218, 6, 210, 64);
        level.Add(Icon("Star")).Put(14, 12, 40, 40);
        levelLabel = level.Add(new Label("", Text(24, Ink))).Put(62, 0, 136, 64);

        // Wide enough for four whole cards, the three gaps between them and a rim at both sides;
        // the 22 in the height is the padding of 6 and 16.
        scroll = Add(new Scroll(new Row { Gap = Gap, Padding = new(Rim, 6, Rim, 16) }, "Tablet expand cards") { WheelStep = 140 })
            .Put(10, 96, 4 * Step - Gap + 2 * Rim, ExpansionCard.CardHeight + 22);
        cards = [.. Offered(harbour).Select(entry => scroll.Content.Add(new ExpansionCard(entry)))];
        (arrowLeft, arrowRight) = (Arrow("left", 24, -1), Arrow("right", 1424, 1));
        Add(new Watcher(this));
    }

    /// <summary>
    /// Without harbour every entry of the catalog passes, those of the marina included.
    /// </summary>
    static IEnumerable<StationExpansionCatalog.Entry> Offered(bool harbour) => StationExpansionCatalog.entries
        .Where(entry => !harbour || StationExpansions.AtMarina(entry.id) || StationExpansions.RentedShop(entry.id));

    /// <summary>Its button at the tablet's side. A badge on it counts what can be bought now.</summary>
    public static TabletEntry Entry(bool harbour = false) => new("Expand", "Expand", 50)
    {
        Shown = harbour ? Shops.Harbour : Shops.Station,
        Page = () => new TabletExpandPage(harbour),
        Fit = tab =>
        {
            // The entries are filtered once, since the count runs each frame. shownReady starts at
            // 0, when the badge is hidden, so its text is written before it first appears.
            var (badge, entries, shownReady) = (tab.Add(new Badge { Size = new(40), Active = false }), Offered(harbour).ToArray(), 0);
            tab.Add(new EachFrame(() =>
            {
                var ready = 0;
                foreach (var entry in entries)
                    ready += StationExpansions.StateOf(entry, The.Stars.level) == StationExpansions.State.Ready ? 1 : 0;
                if (ready != shownReady)
                    badge.Text = (shownReady = ready).ToString();
                badge.Active = ready > 0 && !tab.Selected;
            }));
        },
    };

    /// <summary>Moves the strip until the card of this business is whole in sight.</summary>
    public void Focus(string id)
    {
        // Layout comes first, so that the offset is set on a strip that has its measures. Clearing
        // the goal keeps the next Tick from gliding away again.
        App.Interface.LayoutNow();
        if (Revealing(id) is { } offset)
            (glideTo, scroll.Moved) = (null, offset);
    }

    /// <summary>For whoever points the way: the button that buys it, which then glides into sight.</summary>
    public Button? UnlockButton(string id)
    {
        // Null when there is no such card, or when its button is missing or inactive; the strip
        // then stays where it is.
        if (Array.Find(cards, card => card.entry.id == id)?.unlock is not { IsActive: true } button)
            return null;
        glideTo = Revealing(id);
        return button;
    }

    /// <summary>
    /// The smallest move that shows the whole card, reckoned from the goal of a glide under way.
    /// With the strip at 0, place 5 gives 2 * Step, so it becomes the fourth in view; with the
    /// strip at 4 * Step, place 1 gives Step, the leftmost.
    /// </summary>
    float? Revealing(string id) => Array.FindIndex(cards, card => card.entry.id == id) is >= 0 and var place
        ? Math.Clamp(glideTo ?? scroll.Moved, (place - 3) * Step, place * Step)
        : null;

    TabletButton Arrow(string side, float middle, int way)
    {
        // Counts from the pending goal, so quick presses add up. From 1.3 steps, right gives
        // round(2.3) = 2, and a second press 3.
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
        foreach (var card in cards)
            card.Tick();
        if (glideTo is { } wanted)
        {
            // The clamped goal is written back below, so a press beyond the end is not remembered:
            // the next press the other way moves at once.
            var goal = Math.Clamp(wanted, 0, scroll.Range);
            var next = Geometry.Follow(scroll.Moved, goal, ref glideSpeed, GlideTime, delta);
            (scroll.Moved, glideTo) = MathF.Abs(next - goal) < 0.5f ? (goal, (float?)null) : (next, goal);
        }
        (arrowLeft.Active, arrowRight.Active) = (scroll.Moved > 1, scroll.Moved < scroll.Range - 1);
    }

    sealed class Watcher(TabletExpandPage page) : Component
    {
        /// <summary>
        /// A page that is hidden drops its glide and starts at the first card when shown again.
        /// </summary>
        protected override void Disabled() => (page.glideTo, page.scroll.Moved) = (null, 0);
        protected override void LateUpdate() => page.Tick(Clock.Delta);
    }
}

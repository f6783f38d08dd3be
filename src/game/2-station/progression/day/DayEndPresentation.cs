/*
 * Presents the totals of a finished day and holds the player until they have been counted. Present
 * stores the targets, locks and opens the card, and starts two coroutines: Reveal counts the rows
 * and then unlocks, while Glow moves the lights. The arrays values, rows and targets belong
 * together and are indexed by Value. The button calls Close, which fades the card out before the
 * window really closes. DayStatistics listens to Closed to start the next day.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card with the day's results. The amounts count up one after another. Then the player can start the next day.</summary>
public sealed class DayEndPresentation : StationWindow
{
    /// <summary>
    /// The order is also the index into the three arrays and the order in which Reveal counts the
    /// rows.
    /// </summary>
    enum Value { Sales, Costs, Profit }

    /// <summary>
    /// In seconds. The rows start at 0.32, 0.49 and 0.66, the last count ends at 1.28, and the card
    /// can be closed from 1.63.
    /// </summary>
    const double FirstAfter = 0.32, Apart = 0.17, CountTime = 0.62;
    const double TickGap = 0.09;
    const float Slide = 10;
    const float FirstShine = 2;

    static readonly Finish
        frame = new(30, new Coat(0, "#996827", "#FFF7D7")),
        line = new(1, new Coat(0, "#C48C4666")),
        gold = new(20, new(0, "#E8B054") { Down = 3 }, new(0, "#FFFAE2", "#F0BA5C"), new(2.5f, "#FFF0C4", "#FFD884"));

    readonly Label[] values = new Label[3];
    readonly Element[] rows = new Element[3];
    readonly double[] targets = new double[3];
    readonly StationButton next;
    readonly DayEndGlowGraphic atmosphere = new(buttonShine: false), buttonShine = new(buttonShine: true);
    Speaker? ticking;
    double nextTick;
    /// <summary>
    /// True during the reveal and again once the card is leaving, so an early press can't skip the
    /// results and a second press can't close the card twice.
    /// </summary>
    bool isLocked;

    public DayEndPresentation() : base("level_results", "END DAY [the results]", new(778, 676), 0.8f)
    {
        Context = ["day_results"];
        var content = (Column)Content;
        content.Padding = new(44, 78, 44, 34);
        content.Gap = 4;
        var station = new PictureView(Game.App.Assets.Picture("ApprovedUI/DayEndStation")) { Sizing = Sizing.Cover };
        content.Add(new Element("Station")
        {
            Height = 213,
            Content =
            {
                new Panel(frame),
                new Element { Margin = 7, Clips = true, ClipRadius = 23, Content = { station, atmosphere } },
            },
        });
        AddRow(Value.Sales, "Cash", "Sales", 42);
        content.Add(new Panel(line) { Height = 2.5f, Margin = new(20, 0) });
        AddRow(Value.Costs, "Cart", "Costs", 42);
        AddRow(Value.Profit, "Statistics", "Profit", 54).Add(new Panel(gold) { Floats = true }).Order = 0;
        next = content.Add(new StationButton("START NEW DAY", Style.Secondary, Close)
        {
            Height = 118,
            Margin = new(8, 14, 8, 0),
            TextSize = 52,
            Key = "confirm",
        });
        // The shine is above the button's face, but below its text.
        next.Add(new Element { Margin = 6, Clips = true, ClipRadius = 24, Content = { buttonShine } }).Order = 1;
    }

    Element AddRow(Value which, string icon, string name, float size)
    {
        var text = StationUITheme.Text(TextRole.Title, size: size) with { Colour = StationUITheme.DeepInk, Across = Align.Start };
        // The fixed width and the alignment to the end keep the name and the last digit in place
        // while the amount grows.
        var amount = values[(int)which] =
            new Label("", StationUITheme.Text(TextRole.Title, size: 38) with { Across = Align.End }) { Width = 300 };
        return rows[(int)which] = Content.Add(new Row(name)
        {
            Height = 64,
            Gap = 30,
            Padding = new(24, 2, 14, 6),
            Content = { new IconView(icon) { Width = 54 }, new Label(name, text) { Grow = 1 }, amount },
        });
    }

    /// <summary>
    /// The totals are handed over instead of being read here, because DayNightCycle has already
    /// cleared the day's statistics when the card opens.
    /// </summary>
    public void Present(DayTotals totals)
    {
        targets[(int)Value.Sales] = totals.Income;
        targets[(int)Value.Costs] = totals.Cost;
        targets[(int)Value.Profit] = totals.Profit;
        var profit = values[(int)Value.Profit];
        profit.Style = profit.Style with
        { Colour = totals.Profit > 0 ? StationUITheme.Gain : totals.Profit < 0 ? StationUITheme.Loss : StationUITheme.Ink };
        (Frame.Opacity, isLocked) = (1, true);
        Open();
        Run(Reveal());
        Run(Glow());
    }

    IEnumerator<Wait> Reveal()
    {
        next.Opacity = 0;
        nextTick = 0;
        foreach (var row in rows)
            row.Opacity = 0;
        yield return Wait.Seconds(FirstAfter);
        for (var i = 0; i < rows.Length; i++)
        {
            Count(i);
            // Apart is shorter than CountTime, so the counts overlap. Only the last row is waited
            // for in full, so the button doesn't appear before the profit is final.
            yield return Wait.Seconds(i < rows.Length - 1 ? Apart : CountTime);
        }
        next.Tween("shows", 0.75, t => next.Opacity = t).Ease(Ease.SineInOut);
        yield return Wait.Seconds(0.35);
        isLocked = false;
    }

    /// <summary>Animates the lights while the card is open.</summary>
    IEnumerator<Wait> Glow()
    {
        for (var time = 0f; ; time += Clock.Delta)
        {
            atmosphere.SetTime(time);
            // The time is negative for the first two seconds, and the shine draws nothing then. It
            // first sweeps from 2 to 3.05 seconds.
            buttonShine.SetTime(time - FirstShine);
            yield return Wait.Frame;
        }
    }

    void Count(int index)
    {
        var (row, value, target) = (rows[index], values[index], targets[index]);
        row.Tween("shows", 0.32, t => (row.Opacity, row.Position) = (t, new(0, Slide * (1 - t), 0))).Ease(Ease.CubicOut);
        value.Tween("count", CountTime, t =>
        {
            // The sign comes from the target and the formatter gets the absolute amount, so a cost
            // of -40 reads as a minus and 20 when t is 0.5. Zero has no sign.
            value.Text = (target > 0 ? "+" : target < 0 ? "-" : "") + StationCurrencyFormatter.Full(Math.Abs(target * t));
            // All rows share nextTick, so overlapping counts don't tick faster than a single one.
            // At the end, the counted sound takes over.
            if (target != 0 && t < 1 && Clock.Now >= nextTick)
                Tick(index, Sounds.counting);
        }).Ease(Ease.CubicOut).Then(() =>
        {
            Tick(index, Sounds.counted, higher: 0.12f);
            value.Tween("punch", 0.22, t => value.Zoom = 1 + 0.065f * MathF.Sin(t * MathF.PI));
        });
    }

    /// <summary>
    /// Stops the previous sound first, so ticks don't pile up. Each row sounds higher than the one
    /// before: 0.96, 1.025 and 1.09, and the profit's final sound reaches 1.21.
    /// </summary>
    void Tick(int index, Sound sound, float higher = 0)
    {
        nextTick = Clock.Now + TickGap;
        ticking?.Stop();
        ticking = sound.Play(pitch: 0.96f + 0.065f * index + higher);
    }

    public override void Close()
    {
        if (isLocked)
            return;
        isLocked = true;
        Frame.Tween("leaving", 0.2, t => (Frame.Opacity, Frame.Zoom) = (1 - t, 1 - 0.015f * t))
            .Ease(Ease.QuadIn).Then(base.Close);
    }
}

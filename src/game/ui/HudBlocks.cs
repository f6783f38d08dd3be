/*
 * Draws the HUD's blocks for day, fuel and level. HudBlock lays the ribbon, stays inactive and
 * lends its subclasses Text and Icon to place their parts. Each subclass builds its parts once,
 * and its Show fills them in and makes the block visible.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>An icon on a ribbon with what it has to tell. Out of sight until it has been told something.</summary>
public abstract class HudBlock : Element
{
    /// <summary>
    /// The ribbon begins at from, so that the icon can stick out at the left. The day block is 177
    /// wide with from 41, which leaves a ribbon of 136.
    /// </summary>
    protected HudBlock(string name, float width, float height, float from) : base(name)
    {
        (Size, Active) = (new(width, height), false);
        // This constructor runs before the subclass's own, so the ribbon is the first child, ahead
        // of icon and texts.
        Add(new HudBanner().Put(from, 7, width - from, 58));
    }

    protected Label Text(float x, float y, float width, float height, float size, Colour colour, Align across = Align.Start) =>
        Add(new Label("", StationUITheme.Hud(size, colour, across))).Put(x, y, width, height);

    protected PictureView Icon(string name, float x, float y, float width, float height) =>
        Add(new PictureView(StationUITheme.Icon(name)) { Sizing = Sizing.Visible }).Put(x, y, width, height);
}

/// <summary>Which day it is, and how late.</summary>
public sealed class DayBlock : HudBlock
{
    readonly PictureView icon;
    readonly Label day, time;

    public DayBlock() : base("Day", 177, 72, 41)
    {
        icon = Icon("Sun", 0, 0, 72, 72);
        day = Text(76, 10, 92, 26, 20, StationUITheme.HudInk);
        Add(new Panel(HudSurfaces.TimePill)).Put(75, 35, 78, 21);
        time = Text(75, 35, 78, 21, 13, Colour.White, Align.Centre);
        time.Style = time.Style with { EvenDigits = true };
    }

    /// <summary>The icon is "Sun", "Sunset" or "Night".</summary>
    public void Show(int dayNumber, int hour, int minute, string picture)
    {
        Active = true;
        day.Show($"DAY {dayNumber}");
        time.Show($"{hour:00}:{minute:00}");
        icon.Picture = StationUITheme.Icon(picture);
    }
}

/// <summary>What is left in the station's tank.</summary>
public sealed class FuelBlock : HudBlock
{
    readonly Label amount;
    readonly Meter meter;

    public FuelBlock() : base("Fuel", 180, 65, 0)
    {
        Icon("Fuel", 3, 0, 52, 65);
        amount = Text(65, 11, 104, 26, 20, StationUITheme.HudInk);
        meter = Add(new Meter(Meter.Filler.Green)).Put(65, 38, 96, 15);
    }

    /// <summary>
    /// Capacity is a divisor and must be above zero. The text is rounded to whole units but the
    /// meter is not: 30.4 of 120 reads 30/120.
    /// </summary>
    public void Show(float units, float capacity)
    {
        Active = true;
        amount.Show($"{units:0}/{capacity:0}");
        meter.Share = units / capacity;
    }
}

/// <summary>The player's level and his way to the next.</summary>
public sealed class LevelBlock : HudBlock
{
    readonly Label level, experience;
    readonly Glint tip;
    readonly Meter meter;

    public LevelBlock() : base("Level", 190, 70, 46)
    {
        Star = Icon("LevelStar", 0, 0, 62, 65);
        level = Text(0, 16, 62, 36, 33, "#0C2A43", Align.Centre);
        experience = Text(67, 10, 108, 28, 24, "#0C2A43");
        experience.Style = experience.Style with { LeastSize = 14 }; // late levels count in thousands
        meter = Add(new Meter(Meter.Filler.Amber)).Put(66, 38, 104, 14);
        // A child of the meter, so its anchor counts in shares of the meter's length.
        tip = meter.Add(new Glint(30));
    }

    /// <summary>Where earned stars fly to.</summary>
    public PictureView Star { get; }

    public void Show(int number, int earned, int needed)
    {
        Active = true;
        level.Show($"{number}");
        experience.Show($"{earned}/{needed} XP");
        // Without the cast, whole-number division would give 0 until the level is full; 150 of 200
        // gives 0.75. Needed must not be zero.
        meter.Share = (float)earned / needed;
    }

    /// <summary>A star has landed.</summary>
    public void PlayArrivalFeedback()
    {
        // The sine takes the scale from 1 up to 1.15 halfway and back to 1. Star and number grow
        // together, as they are separate elements.
        Star.Tween("ring", 0.3, t => Star.Scale = level.Scale = new(new Vector2(1 + 0.15f * MathF.Sin(t * MathF.PI)), 1));
        // Puts the glint at the end of the filled part, by the share that the last Show set.
        tip.Anchor = new(meter.Share, 0.5f, meter.Share, 0.5f);
        tip.Flash(after: 0.1);
    }
}

/*
 * Builds its icon, its labels and a dark pill behind the time once; each call of Show then makes
 * the block visible and replaces the three values.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the day and the time.</summary>
public sealed class DayBlock : HudBlock
{
    readonly PictureView icon;
    readonly Label day, time;

    public DayBlock() : base("Day", 177, 72, 41)
    {
        icon = Icon("Sun", 0, 0, 72, 72);
        day = Text(76, 10, 92, 26, 20, StationUITheme.HudInk);
        Add(new Panel(HudSurfaces.TimePill)).Put(75, 35, 78, 24);
        time = Text(75, 34, 78, 26, 19, Colour.White, Align.Centre);
        time.Style = time.Style with { EvenDigits = true };
    }

    /// <summary>The icon is "Sun", "Sunset" or "Night".</summary>
    public void Show(int dayNumber, int hour, int minute, string picture)
    {
        Active = true;
        day.Show($"DAY {dayNumber}");
        // Both numbers are padded to two digits, so hour 7 and minute 5 give "07:05".
        time.Show($"{hour:00}:{minute:00}");
        icon.Picture = StationUITheme.Icon(picture);
    }
}

/*
 * Shows one short message at the top of the screen for a given time. OpenNotification fills the
 * single toast, stops the routine of the one before and starts Show, which slides it in, waits and
 * slides it out through Move.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells the player one short thing at a time. A new toast takes the place of the last.</summary>
public sealed class NotificationManager : Canvas
{
    public enum NotificationKind { Info, Success, Warning, Error }

    const float Slide = 24;

    readonly Element toast;
    readonly Panel card;
    readonly NotificationStatusGraphic statusIcon;
    readonly Label notificationText;
    Routine? showing;

    public NotificationManager() : base("Toasts")
    {
        (Level, Whole, Reference, Hit) = (CanvasLevels.Toasts, true, StationUITheme.HudSize, Hit.BranchThrough);
        card = new StationUISurface(Style.Card, 22) { Floats = true };
        statusIcon = new NotificationStatusGraphic { Size = new(44), Anchor = Anchor.Left, Offset = new(24, 0), Floats = true };
        notificationText = new Label("", StationUITheme.Text(TextRole.Body) with { Across = Align.Start, Wrap = true, Lines = 2 });
        // The left padding of 84 keeps the text clear of the icon, which ends at 24 + 44 = 68.
        toast = Add(new Row("Toast")
        {
            Anchor = Anchor.Top,
            Offset = new(0, 118),
            Margin = new(470, 0),
            Padding = new(84, 15, 28, 17),
            Active = false,
            Content = { card, statusIcon, notificationText },
        });
    }

    /// <summary>
    /// Still gives the text while the toast slides out, as it turns inactive only after that.
    /// </summary>
    public string Shown => toast.Active ? notificationText.Text : "";

    public void OpenNotification(string warning, float timeInSeconds, NotificationKind kind = NotificationKind.Info)
    {
        JourneyAnalytics.Notice(kind.ToString(), warning);
        // A missing text is only logged; the toast appears all the same.
        if (!Loc.Has(warning))
            App.Log.Error($"The toast \"{warning}\" has no row in assets/texts.");
        card.Tint = BackgroundTint(kind);
        statusIcon.SetKind(kind);
        notificationText.Text = warning;
        // Otherwise the old routine's wait would run out and hide the new toast too early.
        showing?.Stop();
        showing = Run(Show(timeInSeconds));
    }

    /// <summary>
    /// The wait includes the slide in but not the slide out: 2 seconds take about 2.16.
    /// </summary>
    IEnumerator<Wait> Show(float seconds)
    {
        toast.Active = true;
        toast.Tween("toast", 0.22, t => Move(t)).Ease(Ease.BackOut);
        yield return Wait.Seconds(seconds);
        toast.Tween("toast", 0.16, t => Move(1 - t)).Ease(Ease.QuadIn).Then(() => toast.Active = false);
    }

    void Move(float share)
    {
        // BackOut overshoots 1, so the opacity is clamped, while the position may run a little
        // past its resting place.
        toast.Opacity = Math.Clamp(share, 0, 1);
        toast.Position = new Vector3(0, Slide * (share - 1), 0);
    }

    public static Colour BackgroundTint(NotificationKind kind) => kind switch
    {
        NotificationKind.Success => "#C8F2C4",
        NotificationKind.Warning => "#FFE49D",
        NotificationKind.Error => "#F4BDB6",
        _ => "#C9E7FF",
    };
}

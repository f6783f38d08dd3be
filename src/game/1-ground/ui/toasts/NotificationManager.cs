using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows one short message at a time. A new toast replaces the previous one.</summary>
public sealed class NotificationManager : Canvas
{
    public enum NotificationKind { Info, Success, Warning, Error }

    const float Slide = 24;
    const double LookEvery = 0.1; // windows and the helper can appear while the toast is visible

    readonly ToastRoom room = new();
    readonly Element toast;
    readonly Panel card;
    readonly NotificationStatusGraphic statusIcon;
    readonly Label notificationText;
    Routine? showing;

    public NotificationManager() : base("Toasts")
    {
        Level = CanvasLevels.Toasts;
        Whole = true;
        Reference = StationUITheme.HudSize;
        Hit = Hit.BranchThrough;
        card = new StationUISurface(Style.Card, 22) { Floats = true };
        statusIcon = new NotificationStatusGraphic { Size = new(44), Anchor = Anchor.Left, Offset = new(24, 0), Floats = true };
        notificationText = new Label("", StationUITheme.Text(TextRole.Body) with { Across = Align.Start, Wrap = true, Lines = 2 });
        toast = Add(new Row("Toast")
        {
            Anchor = Anchor.Top,
            Margin = new(470, 0),
            Padding = new(84, 15, 28, 17),
            Active = false,
            Content = { card, statusIcon, notificationText },
        });
    }

    public string Shown => toast.Active ? notificationText.Text : "";
    public Rect CardOnScreen => toast.OnScreen;

    public void OpenNotification(string warning, float timeInSeconds, NotificationKind kind = NotificationKind.Info)
    {
        Deeds.Tell(new NoticeShown(kind.ToString(), warning));
        if (!Loc.Has(warning))
            App.Log.Error($"The toast \"{warning}\" has no row in assets/texts.");
        card.Tint = BackgroundTint(kind);
        statusIcon.SetKind(kind);
        notificationText.Text = warning;
        showing?.Stop();
        showing = Run(Show(timeInSeconds));
    }

    IEnumerator<Wait> Show(float seconds)
    {
        toast.Active = true;
        Appear(TopFrom(ToastRoom.Usual));
        for (var end = Clock.Now + seconds; Clock.Now < end;)
        {
            yield return Wait.Seconds(Math.Min(LookEvery, end - Clock.Now));
            if (TopFrom(toast.Offset.Y) is var top && top != toast.Offset.Y)
                Appear(top);
        }
        toast.Tween("toast", 0.16, t => Move(1 - t)).Ease(Ease.QuadIn).Then(() => toast.Active = false);
    }

    float TopFrom(float now) => room.TopFor(toast.Fit(Bounds.Width - toast.Margin.Size.X), now, this);

    void Appear(float top)
    {
        toast.Offset = new(0, top);
        Move(0);
        toast.Tween("toast", 0.22, Move).Ease(Ease.BackOut);
    }

    void Move(float share)
    {
        toast.Opacity = Math.Clamp(share, 0, 1);
        toast.Position = new Vector3(0, Slide * (share - 1), 0);
    }

    static Colour BackgroundTint(NotificationKind kind) => kind switch
    {
        NotificationKind.Success => "#C8F2C4",
        NotificationKind.Warning => "#FFE49D",
        NotificationKind.Error => "#F4BDB6",
        _ => "#C9E7FF",
    };
}

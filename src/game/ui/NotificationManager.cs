using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells the player one short thing at a time. A new toast takes the place of the last.</summary>
public sealed class NotificationManager : Canvas
{
    public enum NotificationKind { Info, Success, Warning, Error }

    const int AboveWindows = 32763;
    const float Slide = 24;

    readonly Element toast;
    readonly Panel card;
    readonly NotificationStatusGraphic statusIcon;
    readonly Label notificationText;
    Routine? showing;

    public NotificationManager() : base("Toasts")
    {
        (Level, Whole, Reference, Hit) = (AboveWindows, true, StationUITheme.HudSize, Hit.BranchThrough);
        card = new StationUISurface(Style.Card, 22) { Floats = true };
        statusIcon = new NotificationStatusGraphic { Size = new(44), Anchor = Anchor.Left, Offset = new(24, 0), Floats = true };
        notificationText = new Label("", StationUITheme.Text(TextRole.Body) with { Across = Align.Start, Wrap = true, Lines = 2 });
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

    public string Shown => toast.Active ? notificationText.Text : "";

    public void OpenNotification(string warning, float timeInSeconds, NotificationKind kind = NotificationKind.Info)
    {
        JourneyAnalytics.Notice(kind.ToString(), warning);
        if (!Loc.Has(warning))
            App.Log.Error($"The toast \"{warning}\" has no row in texts/strings.tsv.");
        card.Tint = BackgroundTint(kind);
        statusIcon.SetKind(kind);
        notificationText.Text = warning;
        showing?.Stop();
        showing = Run(Show(timeInSeconds));
    }

    IEnumerator<Wait> Show(float seconds)
    {
        toast.Active = true;
        toast.Tween("toast", 0.22, t => Move(t)).Ease(Ease.BackOut);
        yield return Wait.Seconds(seconds);
        toast.Tween("toast", 0.16, t => Move(1 - t)).Ease(Ease.QuadIn).Then(() => toast.Active = false);
    }

    void Move(float share)
    {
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

/// <summary>The sign on a toast: it tells the kind to those who don't see the colour.</summary>
public sealed class NotificationStatusGraphic : Shape
{
    NotificationManager.NotificationKind kind;

    public void SetKind(NotificationManager.NotificationKind value)
    {
        if (kind == value)
            return;
        kind = value;
        Redraw();
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        var width = 0.09f * MathF.Min(size.X, size.Y);
        switch (kind)
        {
            case NotificationManager.NotificationKind.Warning:
                Stroke(0.12f, 0.86f, 0.5f, 0.14f);
                Stroke(0.5f, 0.14f, 0.88f, 0.86f);
                Stroke(0.88f, 0.86f, 0.12f, 0.86f);
                Stroke(0.5f, 0.42f, 0.5f, 0.61f);
                Stroke(0.5f, 0.74f, 0.5f, 0.75f);
                break;
            case NotificationManager.NotificationKind.Error:
                Ring(8);
                Stroke(0.36f, 0.36f, 0.64f, 0.64f);
                Stroke(0.36f, 0.64f, 0.64f, 0.36f);
                break;
            case NotificationManager.NotificationKind.Success:
                Ring(32);
                Stroke(0.3f, 0.51f, 0.44f, 0.65f);
                Stroke(0.44f, 0.65f, 0.7f, 0.36f);
                break;
            default:
                Ring(32);
                Stroke(0.5f, 0.5f, 0.5f, 0.69f);
                Stroke(0.5f, 0.32f, 0.5f, 0.33f);
                break;
        }

        void Stroke(float fromX, float fromY, float toX, float toY) =>
            pen.Line([new Vector2(fromX, fromY) * size, new Vector2(toX, toY) * size], width, StationUITheme.Ink);

        void Ring(int sides)
        {
            for (var i = 0; i < sides; i++)
            {
                var (from, to) = (At(i), At(i + 1));
                Stroke(from.X, from.Y, to.X, to.Y);
            }
            Vector2 At(int corner)
            {
                var (sin, cos) = MathF.SinCos((corner + 0.5f) * MathF.Tau / sides);
                return new Vector2(0.5f) + new Vector2(cos, sin) * 0.39f;
            }
        }
    }
}

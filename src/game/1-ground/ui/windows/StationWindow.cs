using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A window over the station, as large as the screen allows: paper with a title and a close button. Its parts form a column.
/// </summary>
public class StationWindow : Canvas
{
    /// <summary>Seconds in which a closed window fades out.</summary>
    public const float FadeTime = 0.12f;
    const float Edge = 46; // title and close button extend beyond the paper by this much

    readonly string view;
    readonly float usualHeight, coverage;
    readonly Element frame;
    readonly Column paper;

    /// <summary>
    /// The size is that of the paper, in the window's own units. The window is scaled to the screen, so texts have the theme's normal size
    /// only if the paper is about 900 high.
    /// </summary>
    public StationWindow(string view, string title, Vector2 size, float coverage = 0.94f) : base(title == "" ? view : title)
    {
        this.view = view;
        usualHeight = size.Y;
        this.coverage = coverage;
        Active = false;
        Level = CanvasLevels.Windows;
        Whole = true;
        Reference = ScreenFor(size);
        Hit = Hit.Shield;
        FadeOutSeconds = FadeTime;
        Add(new Panel(new(0, new Coat(0, StationUITheme.BehindWindow))));
        frame = Add(new Element { Anchor = Anchor.Centre, Size = size });
        frame.On(Style.Window, 48);
        paper = frame.Add(new Column { Padding = new(38, 38, 38, 36), Gap = 14 });
        if (title != "")
        {
            Title = frame.Add(new TitlePlate(title) { Anchor = Anchor.Top, Pivot = new(0.5f, 0.32f), Size = new(size.X * 0.6f, 108) });
            paper.Padding = paper.Padding with { Top = 92 };
        }
        CloseButton = frame.Add(new CloseButton(Close) { Anchor = Anchor.TopRight, Pivot = new(0.66f, 0.34f) });
    }

    /// <summary>The column for the window's parts.</summary>
    public override Element Content => paper;
    /// <summary>For elements that are placed freely on the paper or extend beyond its edge.</summary>
    public Element Frame => frame;
    public TitlePlate? Title { get; }
    /// <summary>If it is inactive, Escape doesn't close the window, either.</summary>
    public CloseButton CloseButton { get; }

    /// <summary>What made the window open, for the reports.</summary>
    protected string[] Context { get; init; } = [];

    public bool IsOpen => Active;
    public Signal Closed { get; } = new();

    /// <summary>For windows whose content changes its size. A small screen still shows all of it.</summary>
    protected void Resize(Vector2 size)
    {
        frame.Size = size;
        Reference = ScreenFor(size with { Y = MathF.Max(size.Y, usualHeight) }); // so that texts don't grow when the window gets lower
    }

    protected void Widen(float width) => Resize(frame.Size with { X = width });

    /// <summary>Keeps this many pixels free at the left. With 0, the window is in the middle.</summary>
    public void MakeRoom(float left)
    {
        var margin = (Bounds.Width - frame.Width) / 2; // negative before the window is first shown
        frame.Offset = new(margin < 0 ? 0 : MathF.Max(0, left / PixelsPerUnit - margin), 0);
    }

    Vector2 ScreenFor(Vector2 size) => (size + new Vector2(2 * Edge)) / coverage;

    /// <summary>Lays out the window invisibly. Called during loading, so that the window later opens without a stutter.</summary>
    public void BuildUnseen()
    {
        if (Active)
            return;
        OnboardingModalScope.Rehearsing = true;
        Active = true;
        try
        {
            App.Interface.LayoutNow();
        }
        finally
        {
            Active = false;
            OnboardingModalScope.Rehearsing = false;
        }
    }

    public void Open()
    {
        Active = true;
        OnboardingModalScope.Watch(this, view, Context);
        frame.Tween("opening", 0.22, t => frame.Zoom = Geometry.Lerp(0.95f, 1, t)).Ease(Ease.CubicOut);
        Opened();
    }

    public virtual void Close()
    {
        if (!Active)
            return;
        Active = false;
        Closed.Raise();
    }

    /// <summary>Called when the window opens. Override this to update its content.</summary>
    protected virtual void Opened() { }
}

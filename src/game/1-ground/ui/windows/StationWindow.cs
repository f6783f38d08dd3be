using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A window over the station: paper with a title and a close button, as large as the player's screen allows. Its parts stand one
/// below the other.
/// </summary>
public class StationWindow : Canvas
{
    /// <summary>Seconds in which a closed window disappears.</summary>
    public const float FadeTime = 0.12f;
    const float Edge = 46; // what stands out over the paper: title, close button

    readonly string view;
    readonly float usualHeight, coverage;
    readonly Element frame;
    readonly Column paper;

    /// <summary>The size is the paper's, in units of its own: texts are as large as the theme says when it is about 900 high.</summary>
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
        Lingers = FadeTime;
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

    /// <summary>Where its parts go.</summary>
    public override Element Content => paper;
    /// <summary>For what stands free on the paper or out over its edge.</summary>
    public Element Frame => frame;
    public TitlePlate? Title { get; }
    /// <summary>Without it, Escape does nothing, either.</summary>
    public CloseButton CloseButton { get; }

    /// <summary>On what occasion it opens, for the reports.</summary>
    protected string[] Context { get; init; } = [];

    public bool IsOpen => Active;
    public Signal Closed { get; } = new();

    /// <summary>For what does not always take the same room. A small screen still shows all of it.</summary>
    protected void Resize(Vector2 size)
    {
        frame.Size = size;
        Reference = ScreenFor(size with { Y = MathF.Max(size.Y, usualHeight) }); // a low one needs no larger letters
    }

    protected void Widen(float width) => Resize(frame.Size with { X = width });

    /// <summary>So many pixels at its left stay free for somebody else. With none, it stands in the middle.</summary>
    public void MakeRoom(float left)
    {
        var margin = (Bounds.Width - frame.Width) / 2; // below 0 until it is first shown
        frame.Offset = new(margin < 0 ? 0 : MathF.Max(0, left / PixelsPerUnit - margin), 0);
    }

    Vector2 ScreenFor(Vector2 size) => (size + new Vector2(2 * Edge)) / coverage;

    /// <summary>For behind the cover: its texts are set now, so that its first opening does not stall.</summary>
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

    /// <summary>Time to show what is true now.</summary>
    protected virtual void Opened() { }
}

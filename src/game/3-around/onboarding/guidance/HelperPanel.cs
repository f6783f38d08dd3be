using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card on which the helper speaks. It moves out of the way of what the player needs.</summary>
public sealed class HelperPanel : Element
{
    /// <summary>The room that a window has to leave free at its left, so that the card hides nothing of it.</summary>
    public const float LeastRoom = TowerWidth + 2 * TowerMargin;

    const float TowerWidth = 230, TowerMargin = 14;
    const float WidthShare = 0.38f, MostWidth = 640;
    const float TopGap = 110, FootGap = 60;
    const double Lingers = 0.15; // so that the card doesn't flicker between two steps
    const double LeastRest = 0.6, GlideTime = 0.2;
    const float Bearable = 0.02f; // share of the card that may hide something before the card moves away

    static readonly Finish sun = new(22, new(0, "#F4B93C", "#E9A227"), new(2, "#FFE58A", "#FFCE4E"));
    static readonly TextStyle oneLine =
        StationUITheme.Text(TextRole.Title, size: 30) with { Colour = StationUITheme.Teal, Across = Align.Start, LeastSize = 19 };
    static readonly TextStyle fourLines = oneLine with { Wrap = true, Lines = 4 };

    /// <summary>A way to arrange the texts around the helper, whose portrait is at the card's top left.</summary>
    /// <param name="Margin">From the card to the screen's edge.</param>
    /// <param name="Texts">From the card's edges to the column of texts.</param>
    /// <param name="Indent">Moves the title to the right.</param>
    sealed record Shape(float LeastWidth, float Height, float Margin, Edges Texts,
        TextStyle Title, float TitleHeight, float Indent, float Gap);

    static readonly Shape
        textsBeside = new(MostWidth, 180, Margin: 32, Texts: new(178, 14, 22, 14), oneLine, TitleHeight: 44, Indent: 0, Gap: 0),
        titleBeside = new(330, 380, Margin: 32, Texts: new(22, 16, 14, 24), fourLines, TitleHeight: 148, Indent: 150, Gap: 18),
        textsBelow = new(TowerWidth, 560, TowerMargin, Texts: new(20, 182, 12, 20), fourLines, TitleHeight: 100, Indent: 0, Gap: 8);

    readonly HelperPortrait portrait;
    readonly Column texts;
    readonly Label title;
    readonly HelperWords body;
    readonly HelperRoom room = new();
    bool speaks, hasNewTitle, isOnLeft, wasLow;
    double spokeAt = double.MinValue, movedAt = double.MinValue;
    (Vector2 Screen, Vector2 Size, float Top) layout;
    Vector2 place, glide;

    public HelperPanel(StationOnboardingVoice voice) : base("Helper")
    {
        Active = false;
        this.On(Style.Card);
        Add(new Panel(sun)).Put(10, 10, 150, 160);
        portrait = Add(new HelperPortrait(() => voice.IsSpeaking)).Put(5, -30, 160, 200);
        texts = Add(new Column());
        title = texts.Add(new Label("", oneLine));
        body = texts.Add(new HelperWords { Grow = 1, Margin = new(0, 0, 8, 0) });
    }

    /// <summary>"" while the helper says nothing.</summary>
    public string Title => speaks ? title.Text : "";
    public string Body => speaks ? body.Text : "";

    public void Say(string heading, string words)
    {
        if (heading != title.Text && IsActive)
            this.Tween("pop", 0.25, t => Zoom = 1 + 0.04f * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear);
        hasNewTitle |= heading != title.Text;
        speaks = true;
        title.Text = heading;
        body.Text = words;
    }

    public void Hush() => speaks = false;

    /// <summary>Shows a happy helper for a moment.</summary>
    public void Cheer() => portrait.Cheer();

    /// <summary>Shows the card in this frame, if the helper speaks. All measures are the canvas's units.</summary>
    /// <param name="inSight">What the card must not hide, besides the HUD.</param>
    /// <param name="isLow">The card belongs at the foot of the screen, because what matters in a window or at a counter is above.</param>
    public void Show(List<Rect> inSight, Rect? window, bool isLow)
    {
        var wasSeen = Active;
        if (speaks)
            spokeAt = Clock.Now;
        Active = Clock.Now < spokeAt + Lingers;
        if (!speaks)
            return;

        var screen = ((Element)Parent!).Bounds.Size;
        var (shape, width) = ShapeFor(screen.X, window?.X ?? screen.X);
        Arrange(shape);
        var size = new Vector2(width, shape.Height);
        var top = isLow ? screen.Y - size.Y - FootGap : TopGap;
        var keepsLayout = wasSeen && layout == (screen, size, top);
        layout = (screen, size, top);

        isOnLeft |= isLow && !wasLow; // off the cart
        wasLow = isLow;
        var best = room.Find(this, size, shape.Margin, top, isOnLeft && (isLow || inSight.Count > 0), inSight);
        // Things rush across the screen while the player turns. The card then rests between two moves, and glides.
        var glides = keepsLayout && App.Input.CapturesMouse;
        var rests = glides && Clock.Now < movedAt + LeastRest;
        if (!rests && !(keepsLayout && CanStay(best, size, top)))
        {
            isOnLeft = best.X == shape.Margin;
            hasNewTitle = false;
            MoveTo(best, glides);
        }
        this.Put(place.X + glide.X, place.Y + glide.Y, size.X, size.Y);
    }

    /// <summary>The widest shape that fits beside a window. If none does, the card has to hide a part of it.</summary>
    static (Shape Shape, float Width) ShapeFor(float screen, float free)
    {
        var usual = MathF.Min(WidthShare * screen, MostWidth);
        foreach (var shape in (ReadOnlySpan<Shape>)[textsBeside, titleBeside, textsBelow])
        {
            var width = MathF.Min(usual, free - 2 * shape.Margin);
            if (width + 0.5f > MathF.Min(usual, shape.LeastWidth))
                return (shape, width);
        }
        return (textsBeside, usual);
    }

    void Arrange(Shape shape)
    {
        (texts.Margin, texts.Gap) = (shape.Texts, shape.Gap);
        (title.Style, title.Height, title.Margin) = (shape.Title, shape.TitleHeight, new(shape.Indent, 0, 0, 0));
    }

    /// <summary>The card hides next to nothing where it is. For a new title, it also has to be at its usual height.</summary>
    bool CanStay(Vector2 best, Vector2 size, float top) => (place.Y == top || !hasNewTitle)
        && room.Covered(place, size) <= room.Covered(best, size) + Bearable * size.X * size.Y;

    void MoveTo(Vector2 best, bool glides)
    {
        if (best == place)
            return;
        var way = glides ? place + glide - best : default;
        (place, glide, movedAt) = (best, way, Clock.Now);
        this.Tween("glide", GlideTime, t => glide = (1 - t) * way);
    }
}

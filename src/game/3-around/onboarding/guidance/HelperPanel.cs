using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card with the helper's portrait and instruction. It moves out of the way of what the player needs.</summary>
public sealed class HelperPanel : Element
{
    /// <summary>Width that a window has to leave free on its left, so that the card fits next to it.</summary>
    public const float LeastRoom = NarrowWidth + 2 * NarrowMargin;

    const float NarrowWidth = 230, NarrowMargin = 14;
    const float WidthShare = 0.38f, MostWidth = 640;
    const float TopGap = 110, FootGap = 60;
    const double HideDelay = 0.15; // seconds, so that the card doesn't flicker between two steps
    const double LeastPause = 0.6, GlideTime = 0.2; // seconds
    const float AllowedOverlap = 0.02f; // share of the card that may cover something before the card moves away
    const float AllowedShift = 10; // so that a pulsing button doesn't push the card away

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
        textsBelow = new(NarrowWidth, 560, NarrowMargin, Texts: new(20, 182, 12, 20), fourLines, TitleHeight: 100, Indent: 0, Gap: 8);

    readonly HelperPortrait portrait;
    readonly Column texts;
    readonly Label title;
    readonly HelperWords body;
    readonly HelperRoom room = new();
    bool speaks, hasNewTitle, helperOnLeft, wasLow;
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

    /// <summary>Empty while there is no instruction.</summary>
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

    public void Cheer() => portrait.Cheer();

    /// <summary>Shows and places the card for this frame, if there is an instruction. All sizes are in the canvas's units.</summary>
    /// <param name="inSight">What the card must not cover, besides the HUD.</param>
    /// <param name="isLow">
    /// True if the card belongs at the bottom of the screen, because the important part of a window or counter is above.
    /// </param>
    public void Show(List<Rect> inSight, Rect? window, bool isLow)
    {
        var wasSeen = Active;
        if (speaks)
            spokeAt = Clock.Now;
        Active = Clock.Now < spokeAt + HideDelay;
        if (!speaks)
            return;

        var screen = ((Element)Parent!).Bounds.Size;
        var (shape, width) = ShapeFor(screen.X, window?.X ?? screen.X);
        Arrange(shape);
        var size = new Vector2(width, shape.Height);
        var top = isLow ? screen.Y - size.Y - FootGap : TopGap;
        var keepsLayout = wasSeen && layout == (screen, size, top);
        layout = (screen, size, top);

        helperOnLeft |= isLow && !wasLow; // away from the tablet's cart
        wasLow = isLow;
        var best = room.Find(this, size, shape.Margin, top, helperOnLeft && (isLow || inSight.Count > 0), inSight);
        // While the player turns, targets move quickly across the screen. So the card pauses between its moves, and glides.
        var glides = keepsLayout && App.Input.CapturesMouse;
        var pauses = glides && Clock.Now < movedAt + LeastPause;
        if (!pauses && !(keepsLayout && CanStay(best, size, top)))
        {
            helperOnLeft = best.X == shape.Margin;
            hasNewTitle = false;
            MoveTo(best, glides);
        }
        this.Put(place.X + glide.X, place.Y + glide.Y, size.X, size.Y);
    }

    /// <summary>Picks the widest shape that fits next to the window. If none does, the card has to cover a part of the window.</summary>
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

    /// <summary>
    /// True if the card covers hardly more here than in the best place, and leaves room for the HUD's large buttons. For a new title, it
    /// also has to be at its usual height.
    /// </summary>
    bool CanStay(Vector2 best, Vector2 size, float top) => (place.Y == top || !hasNewTitle) && place.X < room.Right + AllowedShift
        && room.Covered(place, size) <= room.Covered(best, size) + AllowedOverlap * size.X * size.Y;

    void MoveTo(Vector2 best, bool glides)
    {
        if (best == place)
            return;
        var way = glides ? place + glide - best : default;
        (place, glide, movedAt) = (best, way, Clock.Now);
        this.Tween("glide", GlideTime, t => glide = (1 - t) * way);
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A card on which a text is typed. Its tail points to the left, to the person who speaks.</summary>
public sealed class SpeechBubble : Element
{
    public SpeechBubble() : base("Speech")
    {
        this.On(Style.Card);
        Add(new Shape(PaintTail) { Anchor = Anchor.Left, Size = new(46, 44), Offset = new(-38, -6) });
        var style = StationUITheme.Text(TextRole.Body, size: 37) with { Wrap = true, LeastSize = 24 };
        Message = Add(new TypedLabel(style) { Margin = new(22, 14, 22, 18) });
    }

    public TypedLabel Message { get; }

    // The tail covers the card's edge, so that both look like one shape.
    static void PaintTail(Pen pen, Vector2 size)
    {
        pen.Form([new(0, 0), new(size.X - 6, 10), new(size.X - 6, size.Y)], "#FFE18A", "#D49124");
        pen.Form([new(9, 5.5f), new(size.X, 15), new(size.X, size.Y)], "#FFF5D9", "#FFF1D1");
    }
}

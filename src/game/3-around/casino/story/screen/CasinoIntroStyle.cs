using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The colours and text styles of the owner's cards.</summary>
static class CasinoIntroStyle
{
    public static readonly Colour
        Cream = new(1, 0.963f, 0.855f), Gold = new(1, 0.755f, 0.3f), Ink = new(0.265f, 0.15f, 0.115f),
        Glass = new(0.105f, 0.12f, 0.105f, 0.82f), Teal = new(0.07f, 0.38f, 0.29f);

    /// <summary>The offset of the cards from the lower left corner of the screen.</summary>
    public static readonly Vector2 Home = new(36, -124);

    public static readonly TextStyle Speech = new(StationUITheme.BodyFont, 32)
    {
        Colour = new(1, 0.985f, 0.94f),
        Across = Align.Start,
        Down = Align.Start,
        Wrap = true,
        LineHeight = 1.25f,
    };

    public static TextStyle Lettering(float size, Colour colour) =>
        new(StationUITheme.TitleFont, size) { Colour = colour, LeastSize = size * 0.85f };
}

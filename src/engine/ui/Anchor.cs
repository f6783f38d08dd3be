using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// The part of the parent that an element is attached to: a point, a side or all of it. 0 is left or top, and 1 is right or bottom.
/// </summary>
public readonly record struct Anchor(float FromX, float FromY, float ToX, float ToY)
{
    public Anchor(float x, float y) : this(x, y, x, y) { }

    public static readonly Anchor TopLeft = new(0, 0), Top = new(0.5f, 0), TopRight = new(1, 0);
    public static readonly Anchor Left = new(0, 0.5f), Centre = new(0.5f, 0.5f), Right = new(1, 0.5f);
    public static readonly Anchor BottomLeft = new(0, 1), Bottom = new(0.5f, 1), BottomRight = new(1, 1);
    public static readonly Anchor TopSide = new(0, 0, 1, 0), BottomSide = new(0, 1, 1, 1);
    public static readonly Anchor LeftSide = new(0, 0, 0, 1);

    public Vector2 Middle => new((FromX + ToX) / 2, (FromY + ToY) / 2);
}

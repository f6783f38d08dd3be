using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A rectangle of the interface. X points to the right, y down.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Bottom => Y + Height;
    public Vector2 Place => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < Right && point.Y < Bottom;
    public bool Overlaps(in Rect other) => X < other.Right && Right > other.X && Y < other.Bottom && Bottom > other.Y;
    public Rect Grown(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
    public Rect Inside(in Edges edges) =>
        new(X + edges.Left, Y + edges.Top, Width - edges.Left - edges.Right, Height - edges.Top - edges.Bottom);

    public Rect With(in Rect other)
    {
        var (x, y) = (MathF.Min(X, other.X), MathF.Min(Y, other.Y));
        return new(x, y, MathF.Max(Right, other.Right) - x, MathF.Max(Bottom, other.Bottom) - y);
    }

    public Rect Common(in Rect other)
    {
        var (x, y) = (MathF.Max(X, other.X), MathF.Max(Y, other.Y));
        return new(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Bottom, other.Bottom) - y));
    }

    /// <summary>The bounds of this rectangle after it was transformed.</summary>
    public Rect Transformed(in Matrix3x2 by)
    {
        var centre = Vector2.Transform(Centre, by);
        var width = MathF.Abs(by.M11) * Width + MathF.Abs(by.M21) * Height;
        var height = MathF.Abs(by.M12) * Width + MathF.Abs(by.M22) * Height;
        return new(centre.X - width / 2, centre.Y - height / 2, width, height);
    }
}

/// <summary>Margins at the four sides of a rectangle.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float sides, float ends) : this(sides, ends, sides, ends) { }
    public static implicit operator Edges(float all) => new(all, all, all, all);
    public Vector2 Size => new(Left + Right, Top + Bottom);
}

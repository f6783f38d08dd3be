using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// One layer of a surface: a rectangle with round corners and a gradient from top to bottom. On small surfaces, all its measures shrink
/// (see <see cref="Finish.FullAt"/>).
/// </summary>
public readonly record struct Coat(float Inset, Colour Top, Colour Foot)
{
    public Coat(float inset, Colour colour) : this(inset, colour, colour) { }

    /// <summary>Moves the layer down.</summary>
    public float Down { get; init; }
    /// <summary>Above 0, the layer is blurred and reaches this far beyond its edge. For shadows and glows.</summary>
    public float Softness { get; init; }
    /// <summary>Moves each side further inwards, in addition to Inset.</summary>
    public Edges Sides { get; init; }
    /// <summary>Limits the height of the layer, measured from its top. 0 means no limit.</summary>
    public float MostHeight { get; init; }
    /// <summary>The corner radius. By default, it is the finish's radius minus Inset.</summary>
    public float? Radius { get; init; }

    internal bool Covers => Softness == 0 && MostHeight == 0 && Sides == default && Top.A == 1 && Foot.A == 1;
}

/// <summary>The look of a surface: its layers, from back to front.</summary>
public sealed record Finish(float Radius, params Coat[] Coats)
{
    /// <summary>If the shorter side of a surface is less than this, its rims get thinner. 0 keeps them equal on all surfaces.</summary>
    public float FullAt { get; init; }
    /// <summary>Multiplied with all measures of the layers, such as the widths of rims.</summary>
    public float Boldness { get; init; } = 1;

    internal float Unit(Vector2 size) =>
        (FullAt > 0 ? MathF.Min(1, MathF.Min(size.X, size.Y) / FullAt) : 1) * Boldness;
}

/// <summary>Draws a surface, such as that of a window, a card or a button.</summary>
public class Panel(Finish finish, string name = "") : Graphic(name)
{
    public Finish Finish
    {
        get => finish;
        set
        {
            if (ReferenceEquals(finish, value))
                return;
            finish = value;
            Redraw();
        }
    }

    private protected override void Draw(Sketch sketch, float pixel) =>
        Draw(Shape.Pen.On(sketch, pixel), new(0, 0, Bounds.Width, Bounds.Height), finish);

    /// <summary>Draws a surface inside a Shape that consists of several.</summary>
    public static void Draw(Pen pen, Rect place, Finish finish)
    {
        var unit = finish.Unit(place.Size);
        for (var i = 0; i < finish.Coats.Length; i++)
        {
            var coat = finish.Coats[i];
            var sides = coat.Sides;
            var area = place.Grown(-coat.Inset * unit)
                .Inside(new Edges(sides.Left * unit, sides.Top * unit, sides.Right * unit, sides.Bottom * unit));
            area = area with { Y = area.Y + coat.Down * unit };
            if (coat.MostHeight > 0)
                area = area with { Height = MathF.Min(area.Height, coat.MostHeight * unit) };
            var radius = coat.Radius * unit ?? MathF.Max(0, finish.Radius - coat.Inset * unit);
            var nested = Nested(finish.Coats, i);
            if (nested > 1)
            {
                pen.Nest(area, radius, finish.Coats.AsSpan(i, nested), unit);
                i += nested - 1;
                continue;
            }
            var rim = Rim(finish.Coats, i) * unit;
            if (coat.Softness > 0)
                pen.Shadow(area, radius, coat.Softness * unit, coat.Top, rim > 0 ? rim + 2 * pen.Pixel : 0);
            else
                pen.Box(area, radius, coat.Top, coat.Foot, rim > 0 ? rim + 2 * pen.Pixel : 0);
        }
    }

    /// <summary>Counts how many coats, from this one on, are nested and can be drawn in one piece.</summary>
    static int Nested(Coat[] coats, int from)
    {
        var count = 0;
        while (from + count < coats.Length && coats[from + count] is { Covers: true, Radius: null } coat && coat.Down == coats[from].Down &&
            (count == 0 || coat.Inset > coats[from + count - 1].Inset))
            count++;
        return count;
    }

    /// <summary>
    /// The width of a coat's rim that remains visible if a later coat covers the rest, or 0. The covered part isn't painted, so it can't
    /// shine through.
    /// </summary>
    static float Rim(Coat[] coats, int index)
    {
        var coat = coats[index];
        for (var i = index + 1; i < coats.Length; i++)
        {
            if (coats[i] is { Covers: true } cover && cover.Inset >= coat.Inset)
                return cover.Inset - coat.Inset + MathF.Abs(cover.Down - coat.Down);
        }
        return 0;
    }
}

/// <summary>An element whose look is drawn by code, with a <see cref="Engine.Pen"/>.</summary>
public class Shape(Action<Pen, Vector2>? draw = null, string name = "") : Graphic(name)
{
    internal static Pen Pen => pen ??= new();
    [ThreadStatic] static Pen? pen;

    /// <summary>Draws the content. (0, 0) is the element's top left corner.</summary>
    protected virtual void Draw(Pen pen, Vector2 size) => draw?.Invoke(pen, size);

    /// <summary>Call this when the shape has to look different.</summary>
    public new void Redraw() => base.Redraw();

    private protected override void Draw(Sketch sketch, float pixel) => Draw(Pen.On(sketch, pixel), Bounds.Size);
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// One layer of a surface: a rectangle with round corners whose colour runs from top to foot. Widths count in the finish's unit.
/// </summary>
public readonly record struct Coat(float Inset, Colour Top, Colour Foot)
{
    public Coat(float inset, Colour colour) : this(inset, colour, colour) { }

    /// <summary>Moved down by so much.</summary>
    public float Down { get; init; }
    /// <summary>Above 0 it is out of focus and reaches so far over its edge: a shadow or a glow.</summary>
    public float Softness { get; init; }
    /// <summary>Moves each side inwards besides the inset.</summary>
    public Edges Sides { get; init; }
    /// <summary>At most so high, from the top; 0 is the whole height.</summary>
    public float MostHeight { get; init; }
    /// <summary>The radius of its corners, where that doesn't follow from the finish's.</summary>
    public float? Radius { get; init; }

    internal bool Covers => Softness == 0 && MostHeight == 0 && Sides == default && Top.A == 1 && Foot.A == 1;
}

/// <summary>What a surface is made of, from the back to the front.</summary>
public sealed record Finish(float Radius, params Coat[] Coats)
{
    /// <summary>The shorter side from which on coats have their full thickness; smaller surfaces have finer rims. 0: always full.</summary>
    public float FullAt { get; init; }
    public float Boldness { get; init; } = 1;

    internal float Unit(Vector2 size) =>
        (FullAt > 0 ? MathF.Min(1, MathF.Min(size.X, size.Y) / FullAt) : 1) * Boldness;
}

/// <summary>A surface: window, card, button, track.</summary>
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

    /// <summary>For shapes that are made of several surfaces.</summary>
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

    /// <summary>How many coats from here on lie one inside the other.</summary>
    static int Nested(Coat[] coats, int from)
    {
        var count = 0;
        while (from + count < coats.Length && coats[from + count] is { Covers: true, Radius: null } coat && coat.Down == coats[from].Down &&
            (count == 0 || coat.Inset > coats[from + count - 1].Inset))
            count++;
        return count;
    }

    /// <summary>How much of a coat stays in sight beside those above. The rest is not painted and can't shine through.</summary>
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

/// <summary>An element that draws itself.</summary>
public class Shape(Action<Pen, Vector2>? draw = null, string name = "") : Graphic(name)
{
    internal static Pen Pen => pen ??= new();
    [ThreadStatic] static Pen? pen;

    /// <summary>Into a room of this size, from 0, 0 at its top left.</summary>
    protected virtual void Draw(Pen pen, Vector2 size) => draw?.Invoke(pen, size);

    /// <summary>Has to be called when it will look different.</summary>
    public new void Redraw() => base.Redraw();

    private protected override void Draw(Sketch sketch, float pixel) => Draw(Pen.On(sketch, pixel), Bounds.Size);
}

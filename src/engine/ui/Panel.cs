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
    /// <summary>Of its corners, where it doesn't follow from the finish's.</summary>
    public float? Radius { get; init; }
    /// <summary>See-through, or not covered by the next coat: drawn whole instead of only its rim.</summary>
    public bool Whole { get; init; }
}

/// <summary>What a surface is made of, from the back to the front.</summary>
public sealed record Finish(float Radius, params Coat[] Coats)
{
    /// <summary>Shorter side in units from which on coats have their full thickness; smaller surfaces have finer rims. 0: always full.</summary>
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

    private protected override void Draw(Sketch sketch, float pixel) => Draw(Shape.Pen.On(sketch, pixel), new(0, 0, Bounds.Width, Bounds.Height), finish);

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
            if (coat.Softness > 0)
            {
                pen.Shadow(area, radius, coat.Softness * unit, coat.Top);
                continue;
            }
            pen.Box(area, radius, coat.Top, coat.Foot, Rim(finish.Coats, i, unit, pen.Pixel));
        }
    }

    /// <summary>How much of a coat the next one leaves in sight. What lies under it need not be painted.</summary>
    static float Rim(Coat[] coats, int index, float unit, float pixel)
    {
        if (index + 1 >= coats.Length || coats[index].Whole)
            return 0;
        var (coat, next) = (coats[index], coats[index + 1]);
        var covers = next is { Softness: 0, MostHeight: 0, Top.A: 1, Foot.A: 1 } && next.Sides == default && next.Down == coat.Down;
        return covers && next.Inset >= coat.Inset ? (next.Inset - coat.Inset) * unit + 2 * pixel : 0;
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

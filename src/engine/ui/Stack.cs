using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// Places its children one after the other. Without a Size, it is as large as they need. In the other direction, children without
/// a size fill the stack, and the others are centred.
/// </summary>
public abstract class Stack(bool sideways, string name) : Element(name)
{
    public float Gap { get; set; }
    public Edges Padding { get; set; }
    /// <summary>Where the children are if they don't fill the stack: 0 at its start, 1 at its end.</summary>
    public float Along { get; set; }

    float Main(Vector2 size) => sideways ? size.X : size.Y;
    float Side(Vector2 size) => sideways ? size.Y : size.X;
    Vector2 Both(float main, float side) => sideways ? new(main, side) : new(side, main);

    public override Vector2 Fit(float width)
    {
        Measure(width - Padding.Size.X, out var main, out var side, out _, out _);
        return Both(main, side) + Padding.Size;
    }

    void Measure(float width, out float main, out float side, out float grow, out float soft)
    {
        main = side = grow = soft = 0;
        var count = 0;
        var children = Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is not Element { Active: true, Floats: false } child)
                continue;
            var wanted = child.Wanted(width);
            main += Main(wanted);
            side = MathF.Max(side, Side(wanted));
            grow += child.Grow;
            soft += CanShrink(child) ? Main(wanted) : 0;
            count++;
        }
        main += Gap * Math.Max(0, count - 1);
    }

    /// <summary>If a row is too short, children without a fixed width shrink, unless one of the children has Grow.</summary>
    bool CanShrink(Element child) => sideways && child.Width == 0;

    float at, free, growth, squeeze;

    private protected override void BeforeLayout()
    {
        var room = Bounds.Size - Padding.Size;
        Measure(room.X, out var main, out _, out growth, out var soft);
        free = Main(room) - main;
        squeeze = free < 0 && growth == 0 && soft > 0 ? MathF.Min(-free / soft, 1) : 0;
        at = Main(new(Padding.Left, Padding.Top)) + (growth > 0 ? 0 : (free + squeeze * soft) * Along);
    }

    private protected override Rect Place(Element child)
    {
        if (child.Floats)
            return base.Place(child);
        var room = Bounds.Size - Padding.Size;
        var wanted = child.Wanted(room.X);
        var length = Main(wanted) * (CanShrink(child) ? 1 - squeeze : 1) + (growth > 0 ? free * child.Grow / growth : 0);
        var breadth = Side(child.Size) == 0 ? Side(room) : Side(wanted);
        var place = Both(at, Side(new(Padding.Left, Padding.Top)) + (Side(room) - breadth) / 2);
        var size = Both(length, breadth);
        at += length + Gap;
        return new Rect(place.X, place.Y, size.X, size.Y).Inside(child.Margin);
    }
}

/// <summary>Places its children from left to right.</summary>
public class Row(string name = "") : Stack(true, name);

/// <summary>Places its children from top to bottom.</summary>
public class Column(string name = "") : Stack(false, name);

/// <summary>Places its children in cells of equal size, row by row.</summary>
public class Grid(int columns) : Element
{
    public Vector2 Gap { get; set; }
    public Edges Padding { get; set; }
    /// <summary>The size of one cell. If the width is 0, the columns share the grid's width.</summary>
    public Vector2 Cell { get; set; }

    Vector2 CellIn(float width) => new(Cell.X > 0 ? Cell.X : (width - Padding.Size.X - Gap.X * (columns - 1)) / columns, Cell.Y);

    public override Vector2 Fit(float width)
    {
        var count = 0;
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is Element { Active: true, Floats: false })
                count++;
        }
        var rows = (count + columns - 1) / columns;
        var cell = CellIn(width);
        return new Vector2(columns, rows) * cell + new Vector2(columns - 1, Math.Max(0, rows - 1)) * Gap + Padding.Size;
    }

    int next;

    private protected override void BeforeLayout() => next = 0;

    private protected override Rect Place(Element child)
    {
        if (child.Floats)
            return base.Place(child);
        var cell = CellIn(Bounds.Width);
        var place = new Vector2(Padding.Left, Padding.Top) + new Vector2(next % columns, next / columns) * (cell + Gap);
        next++;
        return new Rect(place.X, place.Y, cell.X, cell.Y).Inside(child.Margin);
    }
}

using System.Numerics;
using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>The area of a letter on the sheet, in pixels. Left and Top are its offset from the letter's origin.</summary>
readonly record struct GlyphCell(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>
/// A picture with each letter as a distance field: each pixel holds its distance from the letter's outline. So one picture is enough
/// for all sizes, outlines and soft shadows.
/// </summary>
sealed class GlyphSheet
{
    /// <summary>The font size of the letters on the sheet, in pixels.</summary>
    public const int Em = 64;
    /// <summary>How far the distance field reaches on both sides of the outline, in pixels.</summary>
    public const int Reach = 12;
    public const int Width = 2048;

    readonly Dictionary<(Font, ushort), GlyphCell> cells = [];
    readonly List<(Vector2 From, Vector2 To)> lines = [];
    float[] nearest = [];
    int[] turns = [];
    int x, y, rowHeight;

    public int Height { get; private set; } = 512;
    public byte[] Pixels { get; private set; } = new byte[Width * 512];
    /// <summary>Goes up with every new letter.</summary>
    public int Version { get; private set; }

    /// <summary>The rows of pixels that new letters are added to. Everything above is finished.</summary>
    public (int From, int To) OpenRow => (y, y + rowHeight);

    public GlyphCell Get(Font font, ushort glyph)
    {
        if (!cells.TryGetValue((font, glyph), out var cell))
            cells[(font, glyph)] = cell = Render(font, glyph);
        return cell;
    }

    GlyphCell Render(Font font, ushort glyph)
    {
        using var outline = font.Outlines.GetGlyphPath(glyph);
        if (outline == null || outline.IsEmpty)
            return default;
        using var path = outline.Simplify() ?? new SKPath(outline); // overlapping strokes would leave seams inside the letter
        var bounds = path.TightBounds;
        var (left, top) = ((int)MathF.Floor(bounds.Left) - Reach, (int)MathF.Floor(bounds.Top) - Reach);
        var (width, height) = ((int)MathF.Ceiling(bounds.Right) + Reach - left, (int)MathF.Ceiling(bounds.Bottom) + Reach - top);
        var cell = Reserve(width, height) with { Left = left, Top = top };
        Flatten(path, new(left, top));
        Fill(cell);
        Version++;
        return cell;
    }

    GlyphCell Reserve(int width, int height)
    {
        if (x + width > Width)
            (x, y, rowHeight) = (0, y + rowHeight + 1, 0);
        while (y + height > Height)
        {
            Height *= 2;
            var larger = new byte[Width * Height];
            Pixels.CopyTo(larger, 0);
            Pixels = larger;
        }
        var cell = new GlyphCell(x, y, width, height, 0, 0);
        x += width + 1;
        rowHeight = Math.Max(rowHeight, height);
        return cell;
    }

    void Flatten(SKPath path, Vector2 origin)
    {
        lines.Clear();
        using var walk = path.CreateRawIterator();
        Span<SKPoint> points = stackalloc SKPoint[4];
        Vector2 start = default, at = default;
        while (true)
        {
            var verb = walk.Next(points);
            Vector2 P(Span<SKPoint> from, int index) => new Vector2(from[index].X, from[index].Y) - origin;
            switch (verb)
            {
                case SKPathVerb.Move: start = at = P(points, 0); break;
                case SKPathVerb.Line: Line(P(points, 1)); break;
                case SKPathVerb.Quad: Bend(P(points, 1), P(points, 1), P(points, 2), 1, quadratic: true); break;
                case SKPathVerb.Conic: Bend(P(points, 1), P(points, 1), P(points, 2), walk.ConicWeight(), quadratic: true); break;
                case SKPathVerb.Cubic: Bend(P(points, 1), P(points, 2), P(points, 3), 1, quadratic: false); break;
                case SKPathVerb.Close: Line(start); break;
                case SKPathVerb.Done: return;
            }
        }

        void Line(Vector2 to)
        {
            if (to != at)
                lines.Add((at, to));
            at = to;
        }

        void Bend(Vector2 a, Vector2 b, Vector2 end, float weight, bool quadratic)
        {
            var from = at;
            var steps = Math.Clamp((int)MathF.Sqrt(Vector2.Distance(from, a) + Vector2.Distance(b, end)) + 1, 3, 12);
            for (var i = 1; i <= steps; i++)
            {
                var t = (float)i / steps;
                var s = 1 - t;
                Line(quadratic
                    ? (s * s * from + 2 * s * t * weight * a + t * t * end) / (s * s + 2 * s * t * weight + t * t)
                    : s * s * s * from + 3 * s * s * t * a + 3 * s * t * t * b + t * t * t * end);
            }
        }
    }

    void Fill(in GlyphCell cell)
    {
        var count = cell.Width * cell.Height;
        if (nearest.Length < count)
            (nearest, turns) = (new float[count], new int[count]);
        Array.Fill(nearest, Reach * Reach, 0, count);
        Array.Clear(turns, 0, count);

        foreach (var (from, to) in lines)
        {
            var way = to - from;
            var length = way.LengthSquared();
            var (least, most) = (Vector2.Min(from, to), Vector2.Max(from, to));
            var (x0, x1) = (Math.Max(0, (int)least.X - Reach), Math.Min(cell.Width - 1, (int)most.X + Reach));
            var (y0, y1) = (Math.Max(0, (int)least.Y - Reach), Math.Min(cell.Height - 1, (int)most.Y + Reach));
            for (var row = y0; row <= y1; row++)
            {
                for (var column = x0; column <= x1; column++)
                {
                    var spot = new Vector2(column + 0.5f, row + 0.5f) - from;
                    var distance = (spot - way * Math.Clamp(Vector2.Dot(spot, way) / length, 0, 1)).LengthSquared();
                    ref var best = ref nearest[row * cell.Width + column];
                    if (distance < best)
                        best = distance;
                }
            }
            // In each row that the line crosses, all pixels to its right change between inside and outside.
            var down = to.Y > from.Y ? 1 : -1;
            for (var row = (int)MathF.Ceiling(least.Y - 0.5f); row + 0.5f < most.Y; row++)
            {
                var crossing = from.X + way.X * (row + 0.5f - from.Y) / way.Y;
                var column = Math.Clamp((int)MathF.Ceiling(crossing - 0.5f), 0, cell.Width - 1);
                turns[row * cell.Width + column] += down;
            }
        }

        for (var row = 0; row < cell.Height; row++)
        {
            var inside = 0;
            for (var column = 0; column < cell.Width; column++)
            {
                var spot = row * cell.Width + column;
                inside += turns[spot];
                // Odd means inside. "Not 0" would be wrong: after Simplify, a hole can have the same direction as the outline around it.
                var distance = MathF.Sqrt(nearest[spot]) * (inside % 2 != 0 ? 1 : -1);
                Pixels[(cell.Y + row) * Width + cell.X + column] = (byte)(Math.Clamp(0.5f + distance / (2 * Reach), 0, 1) * 255 + 0.5f);
            }
        }
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// Draws shapes with smooth edges. Where a method takes two colours, they form a gradient from the top of the shape to its bottom.
/// </summary>
public sealed class Pen
{
    static readonly Vector2[] quarter = new Vector2[17];

    Vector2[] points = new Vector2[96], normals = new Vector2[96];
    int count;
    Sketch sketch = null!;
    Colour top, foot;
    float from, height;

    /// <summary>The width of a window pixel, in units of the element.</summary>
    public float Pixel { get; private set; }

    internal Pen On(Sketch sketch, float pixel)
    {
        (this.sketch, Pixel) = (sketch, pixel);
        return this;
    }

    /// <summary>
    /// Draws a rectangle with round corners. If the radius is half its height, it becomes a pill or a disc. With a
    /// <paramref name="band"/>, only a rim of this width is drawn.
    /// </summary>
    public void Box(Rect place, float radius, Colour top, Colour foot, float band = 0)
    {
        if (place.Width <= 0 || place.Height <= 0)
            return;
        Colours(top, foot, place.Y, place.Height);
        Round(place, radius);
        if (band > 0 && band * 2 < MathF.Min(place.Width, place.Height))
            Rim(band);
        else
            Fill(place.Centre);
    }

    public void Box(Rect place, float radius, Colour colour) => Box(place, radius, colour, colour);

    /// <summary>Draws the rim of a rectangle with round corners. Unlike that of Box, its inner edge is smooth, too.</summary>
    public void Frame(Rect place, float radius, float width, Colour colour)
    {
        Colours(colour, colour, 0, 1);
        Round(place, radius);
        var (outer, inner) = (Edge(0), sketch.VertexCount);
        for (var i = 0; i < count; i++)
        {
            AddVertex(points[i] - normals[i] * (width - Pixel / 2), 1);
            AddVertex(points[i] - normals[i] * (width + Pixel / 2), 0);
        }
        for (var i = 0; i < count; i++)
        {
            var (at, next) = (i * 2, (i + 1) % count * 2);
            Quad(outer + at, outer + next, inner + next, inner + at);
            Quad(inner + at, inner + next, inner + next + 1, inner + at + 1);
        }
    }

    public void Disc(Vector2 centre, float radius, Colour top, Colour foot) =>
        Box(new(centre.X - radius, centre.Y - radius, 2 * radius, 2 * radius), radius, top, foot);

    /// <summary>
    /// Draws a blurred rectangle, which fades over a distance of <paramref name="softness"/> on each side of its edge. With a
    /// <paramref name="band"/>, it stays empty further inside.
    /// </summary>
    public void Shadow(Rect place, float radius, float softness, Colour colour, float band = 0)
    {
        const int Rings = 4, Turns = 3; // few are enough for a blurred shape
        radius = MathF.Max(radius, softness * 0.75f);
        var reach = MathF.Min(softness, MathF.Min(place.Width, place.Height) / 2 - 0.01f);
        var hollow = band > 0 && band < reach;
        if (hollow)
            reach = band;
        var before = 0;
        for (var ring = 0; ring <= Rings; ring++)
        {
            var by = Geometry.Lerp(-reach, softness, (float)ring / Rings);
            // This curve looks like a blurred edge.
            var share = (by + softness) / (2 * softness);
            var shade = colour.Fade(1 - Geometry.Smooth(share));
            Round(place.Grown(by), radius + by, Turns);
            var first = sketch.VertexCount;
            for (var i = 0; i < count; i++)
                sketch.Add(points[i], shade);
            if (ring > 0)
                Strip(before, first);
            else if (!hollow)
                Fan(first, sketch.Add(place.Centre, colour));
            before = first;
        }
    }

    /// <summary>Draws nested boxes in one piece. So no pixel is painted twice, and very thin rims blend into each other.</summary>
    internal void Nest(Rect place, float radius, ReadOnlySpan<Coat> coats, float unit)
    {
        var steps = Steps(radius);
        var outer = Contour(-Pixel / 2, coats[0], 0, opacity: 0);
        for (var i = 0; i < coats.Length; i++)
        {
            var inset = (coats[i].Inset - coats[0].Inset) * unit;
            var from = inset + Pixel / 2;
            var to = i < coats.Length - 1 ? (coats[i + 1].Inset - coats[0].Inset) * unit - Pixel / 2 : from;
            if (to - from < Pixel)
                Next(Contour(i == 0 ? from : (from + to) / 2, coats[i], inset, 1));
            else
            {
                Next(Contour(from, coats[i], inset, 1));
                Next(Contour(to, coats[i], inset, 1));
            }
        }
        Fan(outer, AddVertex(place.Centre, 1));

        int Contour(float at, in Coat coat, float inset, float opacity)
        {
            Colours(coat.Top, coat.Foot, place.Y + inset, place.Height - 2 * inset);
            Round(place.Grown(-at), MathF.Max(0.01f, radius - at), steps);
            var first = sketch.VertexCount;
            for (var i = 0; i < count; i++)
                AddVertex(points[i], opacity);
            return first;
        }

        void Next(int inner)
        {
            Strip(inner, outer);
            outer = inner;
        }
    }

    /// <summary>Draws a shape with these corners, clockwise. The lines from its centre to the corners must stay inside the shape.</summary>
    public void Form(ReadOnlySpan<Vector2> corners, Colour top, Colour foot)
    {
        var least = corners[0];
        var most = corners[0];
        var middle = Vector2.Zero;
        count = 0;
        for (var i = 0; i < corners.Length; i++)
        {
            var corner = corners[i];
            (least, most) = (Vector2.Min(least, corner), Vector2.Max(most, corner));
            middle += corner / corners.Length;
            var before = Outward(corners[(i + corners.Length - 1) % corners.Length], corner);
            var after = Outward(corner, corners[(i + 1) % corners.Length]);
            Point(corner, (before + after) / MathF.Max(0.3f, 1 + Vector2.Dot(before, after)));
        }
        Colours(top, foot, least.Y, most.Y - least.Y);
        Fill(middle);
    }

    /// <summary>Draws a triangle with hard edges and a colour at each corner.</summary>
    public void Triangle(Vector2 a, Colour atA, Vector2 b, Colour atB, Vector2 c, Colour atC) =>
        sketch.Triangle(sketch.Add(a, atA), sketch.Add(b, atB), sketch.Add(c, atC));

    /// <summary>Draws part of a ring, with round ends. Angles are in degrees, clockwise from the top.</summary>
    public void Arc(Vector2 centre, float radius, float width, float from, float to, Colour top, Colour foot)
    {
        if (to <= from)
            return;
        Colours(top, foot, centre.Y - radius, 2 * radius);
        var steps = Math.Max(2, (int)(MathF.Sqrt(radius / Pixel) * 4 * (to - from) / 360) + 1);
        var (inner, outer) = (radius - width, radius);
        var whole = to - from >= 360;
        Span<float> rings = [inner - Pixel / 2, inner + Pixel / 2, outer - Pixel / 2, outer + Pixel / 2];
        var first = sketch.VertexCount;
        for (var i = 0; i <= steps; i++)
        {
            var way = Way(from + (to - from) * i / steps);
            for (var ring = 0; ring < 4; ring++)
                AddVertex(centre + way * rings[ring], ring is 0 or 3 ? 0 : 1);
            if (i == 0)
                continue;
            var at = first + i * 4;
            for (var ring = 0; ring < 3; ring++)
                Quad(at + ring, at + ring + 1, at + ring - 3, at + ring - 4);
        }
        if (whole)
            return;
        var middle = radius - width / 2;
        Cap(centre + Way(from) * middle, width / 2, from + 180);
        Cap(centre + Way(to) * middle, width / 2, to);
    }

    public void Ring(Vector2 centre, float radius, float width, Colour top, Colour foot) => Arc(centre, radius, width, 0, 360, top, foot);

    /// <summary>Draws a line through these points, with round ends and corners.</summary>
    public void Line(ReadOnlySpan<Vector2> way, float width, Colour colour)
    {
        Colours(colour, colour, 0, 1);
        for (var i = 1; i < way.Length; i++)
        {
            var along = Vector2.Normalize(way[i] - way[i - 1]);
            var side = new Vector2(along.Y, -along.X);
            count = 0;
            var steps = Steps(width / 2);
            for (var end = 0; end < 2; end++)
            {
                var at = end == 0 ? way[i - 1] : way[i];
                for (var j = 0; j <= 2 * steps; j++)
                {
                    var turn = MathF.PI * j / (2 * steps);
                    var normal = (end == 0 ? -1 : 1) * (side * MathF.Cos(turn) + along * MathF.Sin(turn));
                    Point(at + normal * width / 2, normal);
                }
            }
            Fill((way[i] + way[i - 1]) / 2);
        }
    }

    // building the triangles

    static Vector2 Way(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Geometry.Degrees);
        return new(sin, -cos);
    }

    static Vector2 Outward(Vector2 from, Vector2 to)
    {
        var way = Vector2.Normalize(to - from);
        return new(way.Y, -way.X);
    }

    void Cap(Vector2 middle, float radius, float towards)
    {
        count = 0;
        var steps = Steps(radius) * 2;
        for (var i = 0; i <= steps; i++)
        {
            var way = Way(towards + 180f * i / steps);
            Point(middle + way * radius, way);
        }
        var first = sketch.VertexCount;
        for (var i = 0; i < count; i++)
        {
            AddVertex(points[i] - normals[i] * Pixel / 2, 1);
            AddVertex(points[i] + normals[i] * Pixel / 2, 0);
        }
        var centre = AddVertex(middle, 1);
        for (var i = 0; i < count - 1; i++)
        {
            var at = first + i * 2;
            sketch.Triangle(centre, at, at + 2);
            Quad(at, at + 1, at + 3, at + 2);
        }
    }

    void Colours(Colour top, Colour foot, float from, float height)
    {
        this.top = top;
        this.foot = foot;
        this.from = from;
        this.height = MathF.Max(height, 1e-3f);
    }

    int AddVertex(Vector2 place, float opacity) =>
        sketch.Add(place, top.Mix(foot, Math.Clamp((place.Y - from) / height, 0, 1)).Fade(opacity));

    void Point(Vector2 place, Vector2 normal)
    {
        if (count == points.Length)
        {
            Array.Resize(ref points, count * 2);
            Array.Resize(ref normals, count * 2);
        }
        points[count] = place;
        normals[count++] = normal;
    }

    /// <summary>How many straight pieces a quarter circle needs, so that it is off by a third of a pixel at most.</summary>
    int Steps(float radius) => Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(radius / Pixel) * 0.95f), 1, 16);

    void Round(in Rect place, float radius, int steps = 0)
    {
        radius = MathF.Max(0, MathF.Min(radius, MathF.Min(place.Width, place.Height) / 2));
        if (steps == 0)
            steps = Steps(radius);
        for (var i = 0; i <= steps; i++)
            quarter[i] = Way(90f * i / steps);
        count = 0;
        for (var side = 0; side < 4; side++)
        {
            // clockwise, beginning with the top right corner
            var middle = new Vector2(
                side < 2 ? place.Right - radius : place.X + radius,
                side is 1 or 2 ? place.Bottom - radius : place.Y + radius);
            for (var i = 0; i <= steps; i++)
            {
                var way = quarter[i];
                way = side switch { 0 => way, 1 => new(-way.Y, way.X), 2 => -way, _ => new(way.Y, -way.X) };
                Point(middle + way * radius, radius > 0 ? way : new(side < 2 ? 1 : -1, side is 1 or 2 ? 1 : -1));
            }
        }
    }

    void Fill(Vector2 middle)
    {
        var first = Edge(0);
        var centre = AddVertex(middle, 1);
        for (var i = 0; i < count; i++)
            sketch.Triangle(centre, first + i * 2, first + (i + 1) % count * 2);
    }

    void Rim(float band)
    {
        var first = Edge(0);
        var inner = sketch.VertexCount;
        for (var i = 0; i < count; i++)
            AddVertex(points[i] - normals[i] * band, 1);
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            Quad(first + i * 2, first + next * 2, inner + next, inner + i);
        }
    }

    /// <summary>Adds a smooth edge: for each point, an opaque vertex inside and a transparent one outside.</summary>
    int Edge(float inset)
    {
        var first = sketch.VertexCount;
        for (var i = 0; i < count; i++)
        {
            AddVertex(points[i] - normals[i] * (inset + Pixel / 2), 1);
            AddVertex(points[i] - normals[i] * (inset - Pixel / 2), 0);
        }
        for (var i = 0; i < count; i++)
        {
            var (at, next) = (first + i * 2, first + (i + 1) % count * 2);
            Quad(at, at + 1, next + 1, next);
        }
        return first;
    }

    void Fan(int first, int centre)
    {
        for (var i = 0; i < count; i++)
            sketch.Triangle(centre, first + i, first + (i + 1) % count);
    }

    void Strip(int inner, int outer)
    {
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            Quad(inner + i, outer + i, outer + next, inner + next);
        }
    }

    void Quad(int a, int b, int c, int d)
    {
        sketch.Triangle(a, b, c);
        sketch.Triangle(a, c, d);
    }
}

/*
 * Turns the visible graphics of a canvas into one shared list of vertices and indices, cut into
 * batches. Compose first refreshes the graphics in canvas order, and only if something changed
 * does BuildBatches sort them into groups and copy their triangles, group by group. Otherwise the
 * vertices, indices and batches of the previous call stay as they are. The lists and arrays are
 * kept between calls and refilled, so a span taken from here is outdated after the next rebuild.
 */
using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Collects the triangles of a canvas, in as few draw calls as possible.</summary>
sealed class Sheet
{
    /// <summary>Triangles for one draw call.</summary>
    public readonly record struct Batch(Graphic.Kind Kind, Picture? Source, Opening? Opening, int From, int Count);

    struct Group
    {
        public Graphic.Kind Kind;
        public Picture? Source;
        public Opening? Opening;
        public Rect Bounds;
        /// <summary>
        /// Positions in graphics. The group's items form a chain from First through next to Last,
        /// in drawing order.
        /// </summary>
        public int First, Last;
    }

    const int GroupsToSearch = 32; // beginning with the latest

    readonly List<Graphic> graphics = [];
    readonly List<Rect> covers = [];
    /// <summary>
    /// For each graphic, the position of the following one in its group, or -1 at the end of the
    /// chain.
    /// </summary>
    readonly List<int> next = [];
    readonly List<Batch> batches = [];
    Group[] groups = new Group[16];
    /// <summary>
    /// The -1 differs from any real count, so the first Compose builds batches even for an empty
    /// canvas.
    /// </summary>
    int groupCount, elementCount, lastCount = -1;
    Vertex[] vertices = new Vertex[256];
    uint[] indices = new uint[512];
    float scale;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, VertexCount);
    public ReadOnlySpan<uint> Indices => indices.AsSpan(0, IndexCount);
    public IReadOnlyList<Batch> Batches => batches;
    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }

    /// <summary>Updates the triangles. Returns true if the canvas looks different than before.</summary>
    /// <param name="pixelsPerUnit">Decides how wide the smooth edges are.</param>
    public bool Compose(Canvas canvas, float pixelsPerUnit)
    {
        if (canvas.elements.Count != elementCount)
            ReadPicturesAhead(canvas);
        graphics.Clear();
        // The finished vertices are in pixels, so a new scale needs a rebuild even if no graphic
        // changed.
        var changed = scale != canvas.PixelsPerUnit;
        scale = canvas.PixelsPerUnit;
        foreach (var element in canvas.elements)
        {
            if (element is not Graphic { shown: true, IsActive: true } graphic)
                continue;
            // Smooth edges would leave a thin line visible even in an empty clipping area.
            if (graphic.opening is { Area: { Width: 0 } or { Height: 0 } })
                continue;
            // The margin of 24 units keeps graphics whose triangles reach beyond their bounds, as
            // soft shadows do.
            if (graphic.opening is { } opening &&
                !new Rect(0, 0, graphic.Bounds.Width, graphic.Bounds.Height).Transformed(graphic.ToCanvas).Grown(24).Overlaps(opening.Area))
                continue;
            // The operator |= doesn't short-circuit, so Refresh runs for each graphic here, even
            // once a change is known.
            changed |= graphic.Refresh(pixelsPerUnit, graphics.Count);
            graphics.Add(graphic);
        }
        // Notices a graphic that vanished from the end, where no remaining graphic changes its
        // position.
        changed |= graphics.Count != lastCount;
        lastCount = graphics.Count;
        if (changed)
            BuildBatches(Matrix3x2.CreateScale(scale));
        return changed;
    }

    // Reads all pictures of a new page in parallel. Otherwise, they would be read one after the other when they are drawn.
    void ReadPicturesAhead(Canvas canvas)
    {
        elementCount = canvas.elements.Count;
        foreach (var element in canvas.elements)
        {
            // Only this sizing asks for the picture's visible area when it draws.
            if (element is PictureView { Sizing: Sizing.Visible, Picture: { } picture })
                picture.PrepareVisible();
        }
    }

    void BuildBatches(Matrix3x2 toPixels)
    {
        covers.Clear();
        next.Clear();
        batches.Clear();
        groupCount = VertexCount = IndexCount = 0;
        for (var i = 0; i < graphics.Count; i++)
        {
            covers.Add(graphics[i].sketch.Bounds.Transformed(graphics[i].ToCanvas));
            // Graphics without triangles get entries too, so that covers and next share their
            // positions with graphics.
            next.Add(-1);
            if (graphics[i].sketch.IndexCount > 0)
                AddToGroup(i);
        }
        for (var i = 0; i < groupCount; i++)
        {
            ref var group = ref groups[i];
            var from = IndexCount;
            // Appending a whole chain at once puts its indices side by side, so that From and
            // Count describe the batch.
            for (var item = group.First; item >= 0; item = next[item])
                Append(graphics[item], toPixels);
            batches.Add(new(group.Kind, group.Source, group.Opening, from, IndexCount - from));
        }
    }

    /// <summary>
    /// Adds a graphic to an earlier group that can be drawn together with it. It needs a new group if it covers something in between.
    /// </summary>
    void AddToGroup(int item)
    {
        var graphic = graphics[item];
        var cover = covers[item];
        // Goes backwards, because joining an earlier group means being drawn before all groups
        // after it. Say a text follows a text group and a picture group: it joins the first if it
        // touches nothing in the second, else it starts a third.
        for (var i = groupCount - 1; i >= Math.Max(0, groupCount - GroupsToSearch); i--)
        {
            ref var group = ref groups[i];
            if (group.Kind == graphic.Draws && group.Source == graphic.Source && group.Opening == graphic.opening)
            {
                next[group.Last] = item;
                group.Last = item;
                group.Bounds = group.Bounds.With(cover);
                return;
            }
            // The bounds of a group may include wide gaps, so they are just a quick test before
            // its items are checked one by one.
            if (group.Bounds.Overlaps(cover) && Covers(group, cover))
                break;
        }
        if (groupCount == groups.Length)
            Array.Resize(ref groups, groupCount * 2);
        groups[groupCount++] = new()
        {
            Kind = graphic.Draws,
            Source = graphic.Source,
            Opening = graphic.opening,
            Bounds = cover,
            First = item,
            Last = item,
        };
    }

    bool Covers(in Group group, Rect place)
    {
        for (var item = group.First; item >= 0; item = next[item])
        {
            if (covers[item].Overlaps(place))
                return true;
        }
        return false;
    }

    void Append(Graphic graphic, Matrix3x2 toPixels)
    {
        var sketch = graphic.sketch;
        while (VertexCount + sketch.VertexCount > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        while (IndexCount + sketch.IndexCount > indices.Length)
            Array.Resize(ref indices, indices.Length * 2);
        // A sketch counts its vertices from 0, so its indices are shifted by the number of
        // vertices already here. This must be read before the loop below adds more.
        var first = (uint)VertexCount;
        foreach (var index in sketch.Indices)
            indices[IndexCount++] = first + index;

        // The left matrix applies first: from the graphic's units to the canvas, then to pixels.
        var place = graphic.ToCanvas * toPixels;
        var tint = graphic.shownTint;
        var plain = tint == Colour.White;
        foreach (ref var vertex in sketch.Vertices)
        {
            ref var copy = ref vertices[VertexCount++];
            copy = vertex;
            copy.Place = Vector2.Transform(vertex.Place, place);
            if (!plain)
                copy.Colour = Tinted(vertex.Colour, tint);
        }
    }

    /// <summary>
    /// The colour is already multiplied with its opacity, so the tint's opacity must scale red,
    /// green and blue as well. Opaque white with a white tint of opacity 0.5 gives 255 * 0.5 + 0.5
    /// = 128 in all four channels. The tint's parts must lie within 0 to 1, or a channel would
    /// spill into the next one.
    /// </summary>
    static uint Tinted(uint colour, Colour tint)
    {
        var (r, g, b, a) = (colour & 255, colour >> 8 & 255, colour >> 16 & 255, colour >> 24);
        var fade = tint.A;
        return (uint)(r * tint.R * fade + 0.5f) | (uint)(g * tint.G * fade + 0.5f) << 8 |
            (uint)(b * tint.B * fade + 0.5f) << 16 | (uint)(a * fade + 0.5f) << 24;
    }
}

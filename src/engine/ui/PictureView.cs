using System.Numerics;

namespace Tollaven.Engine;

/// <summary>How a picture fits into its element.</summary>
public enum Sizing : byte
{
    /// <summary>Shows the whole picture in its own proportions.</summary>
    Inside,
    /// <summary>Like Inside, but ignores the picture's transparent margins.</summary>
    Visible,
    /// <summary>Fills the element. Parts of the picture that don't fit are cut off.</summary>
    Cover,
    Stretch,
}

/// <summary>Shows a picture, or part of one.</summary>
public class PictureView(Picture? picture = null, string name = "") : Graphic(name)
{
    (Picture?, int, Rect?, Edges, float, Sizing) look;

    public Picture? Picture { get; set; } = picture;
    public Sizing Sizing { get; set; }
    /// <summary>The part to show, in pixels of the picture. Null shows all of it.</summary>
    public Rect? Section { get; set; }
    /// <summary>For nine-slice pictures: the width of the edges that aren't stretched, in pixels of the picture.</summary>
    public Edges Border { get; set; }
    /// <summary>The size of one pixel of the border, in units.</summary>
    public float BorderScale { get; set; } = 1;

    internal override Kind Draws => Kind.Picture;
    internal override Picture? Source => Picture;

    private protected override bool LooksDifferent()
    {
        var now = (Picture, Picture?.Version ?? 0, Section, Border, BorderScale, Sizing);
        if (now == look)
            return false;
        look = now;
        return true;
    }

    public override Vector2 Fit(float width) => Picture == null ? default : Section?.Size ?? new(Picture.Width, Picture.Height);

    private protected override void Draw(Sketch sketch, float pixel)
    {
        if (Picture == null)
            return;
        var part = Section ?? new(0, 0, Picture.Width, Picture.Height);
        var room = new Rect(0, 0, Bounds.Width, Bounds.Height);
        if (Border != default)
        {
            DrawSliced(sketch, part, room);
            return;
        }
        if (Sizing == Sizing.Visible)
        {
            var (x, y, width, height) = Picture.Visible;
            part = part.Common(new(x, y, width, height));
        }
        if (Sizing != Sizing.Stretch && part.Width > 0 && part.Height > 0)
        {
            var scale = room.Size / part.Size;
            if (Sizing == Sizing.Cover)
            {
                var seen = room.Size / MathF.Max(scale.X, scale.Y);
                part = new(part.Centre.X - seen.X / 2, part.Centre.Y - seen.Y / 2, seen.X, seen.Y);
            }
            else
            {
                var size = part.Size * MathF.Min(scale.X, scale.Y);
                room = new(room.Centre.X - size.X / 2, room.Centre.Y - size.Y / 2, size.X, size.Y);
            }
        }
        var first = AddVertex(sketch, part, room, new(0, 0));
        AddVertex(sketch, part, room, new(1, 0));
        AddVertex(sketch, part, room, new(1, 1));
        AddVertex(sketch, part, room, new(0, 1));
        sketch.Triangle(first, first + 1, first + 2);
        sketch.Triangle(first, first + 2, first + 3);
    }

    int AddVertex(Sketch sketch, Rect part, Rect room, Vector2 share) =>
        sketch.Add(room.Place + share * room.Size, Colour.White,
            (part.Place + share * part.Size) / new Vector2(Picture!.Width, Picture.Height));

    void DrawSliced(Sketch sketch, Rect part, Rect room)
    {
        var rims = Border.Size * BorderScale;
        var shrink = MathF.Min(1, MathF.Min(room.Width / rims.X, room.Height / rims.Y)) * BorderScale;
        Span<float> x = [0, Border.Left * shrink, room.Width - Border.Right * shrink, room.Width];
        Span<float> y = [0, Border.Top * shrink, room.Height - Border.Bottom * shrink, room.Height];
        Span<float> u = [part.X, part.X + Border.Left, part.Right - Border.Right, part.Right];
        Span<float> v = [part.Y, part.Y + Border.Top, part.Bottom - Border.Bottom, part.Bottom];
        for (var row = 0; row < 4; row++)
        {
            for (var column = 0; column < 4; column++)
            {
                var at = sketch.Add(new(x[column], y[row]), Colour.White, new Vector2(u[column] / Picture!.Width, v[row] / Picture.Height));
                if (row == 0 || column == 0)
                    continue;
                sketch.Triangle(at - 5, at - 4, at);
                sketch.Triangle(at - 5, at, at - 1);
            }
        }
    }
}

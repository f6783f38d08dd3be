using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>Paints pictures that are printed on things in the world. Positions are in pixels, from the top left.</summary>
public sealed class Easel
{
    readonly SKCanvas paper;
    readonly SKPaint brush;

    Easel(SKCanvas paper, SKPaint brush)
    {
        this.paper = paper;
        this.brush = brush;
    }

    public static Picture Paint(int width, int height, Action<Easel> paint)
    {
        using var sheet = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paper = new SKCanvas(sheet);
        using var brush = new SKPaint { IsAntialias = true };
        paper.Clear(SKColors.White);
        paint(new(paper, brush));
        return new(width, height, sheet.Bytes);
    }

    public void Fill(Rect place, Colour colour) => paper.DrawRect(Of(place), BrushOf(colour));

    /// <summary>Fills an area with diagonal stripes that rise to the right. They are as wide as the gaps between them.</summary>
    public void Stripes(Rect place, float period, Colour colour)
    {
        paper.Save();
        paper.ClipRect(Of(place));
        paper.Translate(place.X, place.Y);
        paper.Skew(-1, 0);
        for (var x = 0f; x < place.Width + place.Height; x += period)
            paper.DrawRect(x, 0, period / 2, place.Height, BrushOf(colour));
        paper.Restore();
    }

    /// <param name="part">The part to draw, in pixels of the picture. Null draws all of it.</param>
    /// <param name="ink">If given, only the picture's shape is drawn, in this colour.</param>
    public void Draw(Picture picture, Rect place, Rect? part = null, Colour? ink = null)
    {
        var shape = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var image = SKImage.FromPixelCopy(shape, picture.Pixels);
        using var dye = ink is { } colour ? SKColorFilter.CreateBlendMode(BrushOf(colour).Color, SKBlendMode.SrcIn) : null;
        using var plain = new SKPaint { ColorFilter = dye };
        paper.DrawImage(image, Of(part ?? new(0, 0, picture.Width, picture.Height)), Of(place), new(SKFilterMode.Linear), plain);
    }

    /// <summary>Writes a text with the layout of a label of this size, but without outline, shadow and gradient.</summary>
    public void Write(string text, TextStyle style, Rect place)
    {
        var layout = new TextLayout();
        layout.Set(text, style, place.Size);
        lock (Fonts.Gate)
        {
            foreach (var letter in layout.Letters)
            {
                using var outline = letter.Font.Outlines.GetGlyphPath(letter.Glyph);
                var (scale, at) = (letter.Size / GlyphSheet.Em, place.Place + letter.Place);
                outline?.Transform(SKMatrix.CreateScaleTranslation(scale, scale, at.X, at.Y));
                if (outline != null)
                    paper.DrawPath(outline, BrushOf(style.Colour));
            }
        }
    }

    SKPaint BrushOf(Colour colour)
    {
        brush.ColorF = new(colour.R, colour.G, colour.B, colour.A);
        return brush;
    }

    static SKRect Of(Rect place) => SKRect.Create(place.X, place.Y, place.Width, place.Height);
}

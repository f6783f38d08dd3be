using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>Paints a picture once, for what is printed on things in the world. Its measures are pixels, from the top left.</summary>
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

    public void Fill(Rect place, Colour colour) => paper.DrawRect(Of(place), Dipped(colour));

    /// <summary>The stripes rise to the right, and are as wide as their gaps.</summary>
    public void Stripes(Rect place, float period, Colour colour)
    {
        paper.Save();
        paper.ClipRect(Of(place));
        paper.Translate(place.X, place.Y);
        paper.Skew(-1, 0);
        for (var x = 0f; x < place.Width + place.Height; x += period)
            paper.DrawRect(x, 0, period / 2, place.Height, Dipped(colour));
        paper.Restore();
    }

    /// <param name="part">In the picture's pixels; null is all of it.</param>
    /// <param name="ink">Only its shape is printed, in this colour.</param>
    public void Draw(Picture picture, Rect place, Rect? part = null, Colour? ink = null)
    {
        var shape = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var image = SKImage.FromPixelCopy(shape, picture.Pixels);
        using var dye = ink is { } colour ? SKColorFilter.CreateBlendMode(Dipped(colour).Color, SKBlendMode.SrcIn) : null;
        using var plain = new SKPaint { ColorFilter = dye };
        paper.DrawImage(image, Of(part ?? new(0, 0, picture.Width, picture.Height)), Of(place), new(SKFilterMode.Linear), plain);
    }

    /// <summary>Set as a label of this size would set it, in the style's plain colour.</summary>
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
                    paper.DrawPath(outline, Dipped(style.Colour));
            }
        }
    }

    SKPaint Dipped(Colour colour)
    {
        brush.ColorF = new(colour.R, colour.G, colour.B, colour.A);
        return brush;
    }

    static SKRect Of(Rect place) => SKRect.Create(place.X, place.Y, place.Width, place.Height);
}

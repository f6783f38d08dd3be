using SkiaSharp;
using Svg.Skia;

/// <summary>Paints the surfaces of the interface: stacks of rounded rectangles, each a little smaller than the one below.</summary>
sealed class Brush(SKCanvas paper, string icons)
{
    /// <summary>A window's colours reach their lower tone this far down; below, the game may repeat and stretch it unseen.</summary>
    public float Settled = 1;

    public void Window(SKRect box, float top, float bottom)
    {
        const float Grain = 1.2f;
        Shade(box, top, 5 * Grain);
        Layer(box, 0, top, "#FFF4C4", "#8E551A", bottom);
        Layer(box, 2 * Grain, top, "#FFE18A", "#D49124", bottom);
        Layer(box, 5 * Grain, top, "#FFD969", "#FFB629", bottom);
        Layer(box, 12 * Grain, top, "#996827", "#FFF7D7", bottom);
        Layer(box, 15 * Grain, top, "#FFF8E4", "#FFE7AA", bottom);
    }

    /// <summary>A title plate, a button or a card, with gloss on coloured ones.</summary>
    public void Plate(SKRect box, float radius, Face face, bool shadow = false)
    {
        var grain = Math.Min(Math.Min(box.Width, box.Height) / 90, 1) * 1.2f;
        if (shadow)
            Shadow(box, radius);
        Shade(box, radius, 5 * grain);
        Layer(box, 0, radius, "#FFF4C4", "#8E551A");
        Layer(box, 2 * grain, radius, "#FFE18A", "#D49124");
        Layer(box, 4 * grain, radius, Mix(face.Top, "#FFFFFF", .65f), Mix(face.Bottom, "#000000", .2f));
        Layer(box, 6 * grain, radius, face.Top, face.Bottom);
        if (face == Face.Card)
            return;
        var ends = radius < box.Height / 2 ? 12 * grain : radius * .7f;     // short of the corners
        var gloss = SKRect.Create(box.Left + ends, box.Top + 9 * grain, box.Width - 2 * ends, Math.Min(9 * grain, 9));
        Layer(gloss, 0, 4 * grain, "#85FFFFFF", "#05FFFFFF");
    }

    public void Row(SKRect box, float radius, string rim = "#ECC88E", string edge = "#DEB474", string top = "#FFFDF4", string bottom = "#FFF4DC")
    {
        Fill(SKRect.Create(box.Left, box.Top + 3, box.Width, box.Height), radius, edge);
        Layer(box, 0, radius, "#FFFFFF", rim);
        Layer(box, 2, radius, top, bottom);
    }

    /// <summary>Sunk into the paper: dark above, light below.</summary>
    public void Well(SKRect box, float radius)
    {
        Layer(box, 0, radius, "#E2BE84", "#FFFCEE");
        Layer(box, 2, radius, "#EDCE9A", "#FAE2B4");
    }

    /// <summary>A switch that is on, with its knob to the right.</summary>
    public void Switch(SKRect box)
    {
        var round = box.Height / 2;
        Fill(SKRect.Create(box.Left, box.Top + 4, box.Width, box.Height), round, "#DEB474");
        Layer(box, 0, round, "#10621C", "#FFFCEE");
        Layer(box, 4, round, "#1BA930", "#35CA4C");
        var knob = SKRect.Create(box.Right - box.Height + 9, box.Top + 9, box.Height - 18, box.Height - 18);
        Shadow(knob, round, .4f);
        Layer(knob, 0, round, "#FFFFFF", "#DECEB4");
        Layer(knob, 5, round, "#FAF6EE", "#FFFFFF");
    }

    public void Fill(SKRect box, float radius, string colour) => Layer(box, 0, radius, colour, colour);

    public void Icon(string name, float x, float y, float height)
    {
        using var svg = new SKSvg();
        var art = svg.Load(Path.Combine(icons, name + ".svg"))!;
        paper.Save();
        paper.Translate(x, y);
        paper.Scale(height / art.CullRect.Height);
        paper.DrawPicture(art);
        paper.Restore();
    }

    void Layer(SKRect box, float inset, float radius, string top, string bottom, float? lowerRadius = null)
    {
        box.Inflate(-inset, -inset);
        var (upper, lower) = (Corner(radius), Corner(lowerRadius ?? radius));
        using var shape = new SKRoundRect();
        shape.SetRectRadii(box, [upper, upper, lower, lower]);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateLinearGradient(new SKPoint(0, box.Top), new SKPoint(0, box.Top + box.Height * Settled),
            [SKColor.Parse(top), SKColor.Parse(bottom)], SKShaderTileMode.Clamp);
        paper.DrawRoundRect(shape, paint);

        SKPoint Corner(float outer) => new(Math.Max(outer - inset, 0), Math.Max(outer - inset, 0));
    }

    void Shade(SKRect box, float radius, float down) => Fill(SKRect.Create(box.Left, box.Top + down, box.Width, box.Height), radius, "#42140B03");

    void Shadow(SKRect box, float radius, float strength = .3f)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#2E1605").WithAlpha((byte)(255 * strength)) };
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
        paper.DrawRoundRect(SKRect.Create(box.Left, box.Top + 7, box.Width, box.Height), radius, radius, paint);
    }

    static string Mix(string colour, string other, float share)
    {
        var (a, b) = (SKColor.Parse(colour), SKColor.Parse(other));
        byte Part(byte from, byte to) => (byte)(from + (to - from) * share);
        return new SKColor(Part(a.Red, b.Red), Part(a.Green, b.Green), Part(a.Blue, b.Blue)).ToString();
    }
}

/// <summary>The colours of a plate or button.</summary>
sealed record Face(string Top, string Bottom)
{
    public static readonly Face Buy = new("#8CF321", "#0DA600");
    public static readonly Face Secondary = new("#24D5FF", "#0086D9");
    public static readonly Face Close = new("#FF8570", "#D52924");
    public static readonly Face Header = new("#168D9F", "#06485F");
    public static readonly Face Card = new("#FFFAE7", "#FFEAC0");
}

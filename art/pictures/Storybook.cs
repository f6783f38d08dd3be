using System.Text.Json;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;
using Svg.Skia.TypefaceProviders;

/// <summary>
/// Cuts a picture of the opening story into layers, which the game moves. Packs them onto one sheet and lists the place of each.
/// The id of a group begins with its motions, for example "pop-float-gull". With class="each", its parts move one by one.
/// </summary>
sealed class Storybook(string fonts) : ITypefaceProvider
{
    const float Scale = 1.5f;
    const float Coarse = 0.5f; // for faint rays, which reach far beyond the page and need few pixels
    const int SheetWidth = 4096, Gap = 8;

    static readonly SKRect page = new(-4, -4, 1284, 724), beyond = new(-1100, -1200, 2000, 1700);

    sealed record Layer(string Name, SKRect Place, SKBitmap Pixels)
    {
        public SKPointI OnSheet { get; set; }
    }

    public SKTypeface FromFamilyName(string family, SKFontStyleWeight weight, SKFontStyleWidth width, SKFontStyleSlant slant) =>
        SKTypeface.FromFile(Path.Combine(fonts, (int)weight > 700 ? "800ExtraBold/Rubik_800ExtraBold.ttf" : "700Bold/Rubik_700Bold.ttf"))
        ?? throw new FileNotFoundException("The fonts are missing. Build the game first, which fetches them.");

    public (SKImage Sheet, string List) Cut(string file)
    {
        var drawing = XElement.Load(file);
        var layers = Groups(drawing).Select(group => Paint(drawing, group.Name, group.Parts)).OfType<Layer>().ToList();

        var (x, y, rowHeight) = (Gap, Gap, 0);
        foreach (var layer in layers.OrderByDescending(layer => layer.Pixels.Height))
        {
            if (x + layer.Pixels.Width + Gap > SheetWidth)
                (x, y, rowHeight) = (Gap, y + rowHeight + Gap, 0);
            layer.OnSheet = new(x, y);
            (x, rowHeight) = (x + layer.Pixels.Width + Gap, Math.Max(rowHeight, layer.Pixels.Height));
        }
        var width = layers.Max(layer => layer.OnSheet.X + layer.Pixels.Width) + Gap;
        using var sheet = SKSurface.Create(new SKImageInfo(width, y + rowHeight + Gap));
        foreach (var layer in layers)
            sheet.Canvas.DrawImage(SKImage.FromBitmap(layer.Pixels), layer.OnSheet, SKSamplingOptions.Default);

        var rows = layers.Select(layer => JsonSerializer.Serialize(new
        {
            layer.Name,
            Place = new[] { layer.Place.Left, layer.Place.Top, layer.Place.Width, layer.Place.Height }.Select(at => MathF.Round(at, 2)),
            Part = new[] { layer.OnSheet.X, layer.OnSheet.Y, layer.Pixels.Width, layer.Pixels.Height },
        }));
        return (sheet.Snapshot(), $"[\n{string.Join(",\n", rows)}\n]\n");
    }

    /// <summary>Returns the layers from back to front. Groups between two moving layers are joined to one that stands still.</summary>
    static IEnumerable<(string Name, XElement[] Parts)> Groups(XElement drawing)
    {
        List<XElement> still = [];
        foreach (var group in drawing.Elements().Where(part => part.Name.LocalName is not ("defs" or "title")))
        {
            var name = (string?)group.Attribute("id") ?? "";
            if (name.Split('-')[0] is not ("pop" or "drift" or "drive" or "spin" or "sway" or "float" or "rise" or "fall" or "twinkle"))
            {
                still.Add(group);
                continue;
            }
            yield return ("still", [.. still]);
            still.Clear();
            foreach (var part in (string?)group.Attribute("class") == "each" ? group.Elements() : [group])
                yield return (name, [part]);
        }
        yield return ("still", [.. still]);
    }

    Layer? Paint(XElement drawing, string name, XElement[] parts)
    {
        if (parts.Length == 0)
            return null;
        // Layers that move also need the parts that are outside the page at first.
        var (room, scale) = name == "still" ? (page, Scale)
            : name.StartsWith("spin", StringComparison.Ordinal) ? (beyond, Coarse) : (SKRect.Inflate(page, 200, 100), Scale);
        var alone = new XElement(drawing.Name, drawing.Attributes(), drawing.Elements(drawing.Name.Namespace + "defs"), parts);
        alone.SetAttributeValue("viewBox", FormattableString.Invariant($"{room.Left} {room.Top} {room.Width} {room.Height}"));
        alone.SetAttributeValue("width", room.Width);
        alone.SetAttributeValue("height", room.Height);
        using var svg = new SKSvg();
        svg.Settings.TypefaceProviders = [this];

        var pixels = new SKBitmap((int)(room.Width * scale), (int)(room.Height * scale));
        using var paper = new SKCanvas(pixels);
        paper.Clear();
        paper.Scale(scale);
        paper.DrawPicture(svg.FromSvg(alone.ToString(SaveOptions.DisableFormatting)));
        if (Drawn(pixels) is not { } seen)
            return null;
        var cut = new SKBitmap();
        pixels.ExtractSubset(cut, seen);
        return new(name, SKRect.Create(room.Left + seen.Left / scale, room.Top + seen.Top / scale, seen.Width / scale, seen.Height / scale),
            cut);
    }

    static SKRectI? Drawn(SKBitmap picture)
    {
        var bytes = picture.GetPixelSpan();
        var (width, left, top, right, bottom) = (picture.Width, int.MaxValue, int.MaxValue, 0, 0);
        for (var i = 0; i < bytes.Length / 4; i++)
        {
            if (bytes[i * 4 + 3] == 0)
                continue;
            var (y, x) = Math.DivRem(i, width);
            (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), y + 1);
        }
        return right == 0 ? null : new(left, top, right, bottom);
    }
}

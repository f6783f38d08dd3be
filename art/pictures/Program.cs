// Turns all drawings in this folder into pictures for the game, at twice the size at which it shows them.
//
//   dotnet run --project art/pictures           icons/Sun.svg becomes assets/pictures/icons/Sun.png
//   dotnet run --project art/pictures sheet     also draws all icons, large and small, into art/pictures/out/icons.png

using System.Runtime.CompilerServices;
using SkiaSharp;
using Svg.Skia;

const float Scale = 2;
// The slot machine's frame, sunset and titles are nearly as large as the screen. With more pixels, showing one for the first time would
// make a frame too long.
const float ScreenScale = 1.25f;

var drawings = Path.GetDirectoryName(ThisFile())!;
var pictures = Path.GetFullPath(Path.Combine(drawings, "../../assets/pictures"));
var storybook = new Storybook(Path.Combine(drawings, "../../node_modules/@expo-google-fonts/rubik"));
var made = new SortedDictionary<string, SKImage>(StringComparer.Ordinal);

foreach (var file in Directory.EnumerateFiles(drawings, "*.svg", SearchOption.AllDirectories))
{
    var name = Path.ChangeExtension(Path.GetRelativePath(drawings, file), null);
    if (name.StartsWith("story/", StringComparison.Ordinal))
    {
        var (sheet, list) = storybook.Cut(file);
        Save(made[name] = sheet, Path.Combine(pictures, name + ".png"));
        File.WriteAllText(Path.Combine(pictures, name + ".json"), list);
        continue;
    }
    using var svg = new SKSvg();
    if (name.StartsWith("posters/", StringComparison.Ordinal))
        svg.Settings.TypefaceProviders = [storybook];
    var art = svg.Load(file) ?? throw new InvalidDataException($"{name}.svg can't be read as a drawing");

    // Icons are squares of the same size, so that they line up in rows. Only wide ones keep their width.
    var size = art.CullRect.Size;
    var canvas = name.StartsWith("icons/", StringComparison.Ordinal) ? new SKSize(Math.Max(96, size.Width), 96) : size;
    var fit = Math.Min(canvas.Width / size.Width, canvas.Height / size.Height);

    var fillsTheScreen = name.StartsWith("slot/", StringComparison.Ordinal) && size.Width > 1000;
    var picture = Paint(canvas, fillsTheScreen ? ScreenScale : Scale, paper =>
    {
        paper.Translate((canvas.Width - size.Width * fit) / 2, (canvas.Height - size.Height * fit) / 2);
        paper.Scale(fit);
        paper.Translate(-art.CullRect.Left, -art.CullRect.Top);
        paper.DrawPicture(art);
    });
    if (name == "AppIcon")
        SaveIcon(picture, Path.Combine(drawings, "../../src/game/Tollaven.ico"));
    else
        Save(picture, Path.Combine(pictures, name + ".png"));
    made[name] = picture;
}
Console.WriteLine($"{made.Count} drawings");

if (args.Contains("sheet"))
    Save(Sheet([.. made.Where(each => each.Key.StartsWith("icons/", StringComparison.Ordinal))]), Path.Combine(drawings, "out/icons.png"));

static SKImage Paint(SKSize size, float scale, Action<SKCanvas> draw)
{
    using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(size.Width * scale), (int)MathF.Ceiling(size.Height * scale)));
    surface.Canvas.Scale(scale);
    draw(surface.Canvas);
    return surface.Snapshot();
}

static void Save(SKImage picture, string file)
{
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
    File.WriteAllBytes(file, data.ToArray());
}

// An .ico file is a list of pictures. This one has a single entry, a PNG of 256 pixels.
static void SaveIcon(SKImage picture, string file)
{
    using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
    using var icon = new BinaryWriter(File.Create(file));
    icon.Write([0, 0, 1, 0, 1, 0, 0, 0, 0, 0, 1, 0, 32, 0]);
    icon.Write((int)data.Size);
    icon.Write((int)icon.BaseStream.Position + sizeof(int));
    icon.Write(data.AsSpan());
}

static SKImage Sheet(KeyValuePair<string, SKImage>[] icons)
{
    const int Columns = 12, Cell = 130;
    return Paint(new SKSize(Columns * Cell, (icons.Length + Columns - 1) / Columns * Cell), 1, paper =>
    {
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        paper.Clear(SKColor.Parse("#4E9DB0"));
        foreach (var (i, (name, icon)) in icons.Index())
        {
            var (x, y) = (i % Columns * Cell, i / Columns * Cell);
            var width = Math.Min(88, 88f * icon.Width / icon.Height);
            paper.DrawImage(icon, SKRect.Create(x + 4, y + 4, width, width * icon.Height / icon.Width), smooth);
            paper.DrawImage(icon, SKRect.Create(x + 98, y + 98, 28, 28f * icon.Height / icon.Width), smooth);
        }
    });
}

static string ThisFile([CallerFilePath] string path = "") => path;

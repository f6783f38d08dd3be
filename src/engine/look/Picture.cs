using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>Pixels, four bytes each (red first, opacity not multiplied in), from the top left.</summary>
public sealed class Picture(string name, int width, int height, byte[] pixels)
{
    public string Name => name;
    public int Width => width;
    public int Height => height;
    public byte[] Pixels => pixels;
    /// <summary>Rises when somebody painted on it.</summary>
    public int Version { get; private set; }

    /// <summary>It was put out of memory, so the graphics chip need not keep it either.</summary>
    internal bool IsForgotten { get; set; }

    public void Changed()
    {
        Version++;
        visible = null;
    }

    /// <summary>Writes it as a PNG file.</summary>
    public void Save(string path)
    {
        var shape = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var image = SKImage.FromPixelCopy(shape, pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    (int X, int Y, int Width, int Height)? visible;

    /// <summary>What is not clear, in pixels.</summary>
    public (int X, int Y, int Width, int Height) Visible => visible ??= Look();

    (int, int, int, int) Look()
    {
        var (left, top, right, bottom) = (width, height, 0, 0);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                if (pixels[(y * width + x) * 4 + 3] < 8)
                    continue;
                (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
            }
        }
        return right == 0 ? (0, 0, width, height) : (left, top, right - left, bottom - top);
    }
}

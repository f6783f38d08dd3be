using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>
/// A picture in memory or in a file. Each pixel has four bytes: red, green, blue and opacity, which is not premultiplied. The first
/// pixel is at the top left. The pixels of a file are only read when they are needed, and only kept on the graphics chip.
/// </summary>
public sealed class Picture(int width, int height, byte[]? pixels)
{
    readonly Lock gate = new();
    string? file;
    Task<PicturePrint>? print;
    (int X, int Y, int Width, int Height)? visible;

    public int Width => width;
    public int Height => height;
    /// <summary>If the picture is in a file, each call reads it again.</summary>
    public byte[] Pixels => pixels ?? ReadPixels();
    /// <summary>Rises with each call of Changed.</summary>
    public int Version { get; private set; }
    /// <summary>The bounds of everything that isn't transparent, in pixels.</summary>
    public (int X, int Y, int Width, int Height) Visible => visible ??= Print().Result.Visible;

    /// <summary>True if the picture was removed from memory. It then also leaves the graphics chip.</summary>
    internal bool IsForgotten { get; private set; }

    SKImageInfo Shape => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    internal static Picture Of(string file)
    {
        using var codec = Open(file);
        return new(codec.Info.Width, codec.Info.Height, null) { file = file };
    }

    static SKCodec Open(string file) => SKCodec.Create(file) ?? throw new InvalidDataException($"{file} is no picture.");

    byte[] ReadPixels()
    {
        using var codec = Open(file!);
        return codec.GetPixels(Shape, out var read) == SKCodecResult.Success ? read : throw new InvalidDataException($"{file} is damaged.");
    }

    /// <summary>Starts to calculate Visible on another thread, because it will be needed soon.</summary>
    internal void PrepareVisible()
    {
        if (visible == null)
            Print();
    }

    /// <summary>Call this after changing the pixels.</summary>
    public void Changed()
    {
        Version++;
        visible = null;
        DropPrint();
    }

    internal void Forget()
    {
        IsForgotten = true;
        DropPrint();
    }

    /// <summary>Prepares the picture for the interface. A file is read on another thread. The result is kept until DropPrint.</summary>
    internal Task<PicturePrint> Print()
    {
        lock (gate)
            return print ??= file == null ? Task.FromResult(MakePrint()) : Task.Run(MakePrint);
    }

    internal void DropPrint()
    {
        lock (gate)
        {
            print?.ContinueWith(made => made.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
            print = null;
        }
    }

    PicturePrint MakePrint()
    {
        var sheet = new SKBitmap(Shape.WithAlphaType(SKAlphaType.Premul));
        if (file == null)
        {
            using var painted = SKImage.FromPixelCopy(Shape, pixels);
            painted.ReadPixels(sheet.Info, sheet.GetPixels());
        }
        else
        {
            // A file that is damaged or missing must not stop the frame. It only leaves a gap.
            sheet.Erase(SKColors.Empty);
            using var codec = SKCodec.Create(file);
            codec?.GetPixels(sheet.Info, sheet.GetPixels());
        }
        return new(sheet, PicturePrint.Halves(this));
    }

    /// <summary>Writes the picture to a PNG file.</summary>
    public void Save(string path)
    {
        using var image = SKImage.FromPixelCopy(Shape, Pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var written = File.Create(path);
        data.SaveTo(written);
    }
}

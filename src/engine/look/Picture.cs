using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>
/// Pixels, four bytes each (red first, opacity not multiplied in), from the top left. Those of a file are read when somebody needs
/// them, and what is only shown in the interface is kept by the graphics chip alone.
/// </summary>
public sealed class Picture(int width, int height, byte[]? pixels)
{
    readonly Lock gate = new();
    string? file;
    Task<PicturePrint>? print;
    (int X, int Y, int Width, int Height)? visible;

    public int Width => width;
    public int Height => height;
    public byte[] Pixels => pixels ??= ReadPixels();
    /// <summary>Rises when somebody painted on it.</summary>
    public int Version { get; private set; }
    /// <summary>What is not clear, in pixels.</summary>
    public (int X, int Y, int Width, int Height) Visible => visible ??= Print().Result.Visible;

    /// <summary>It was put out of memory, so the graphics chip need not keep it either.</summary>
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

    /// <summary>Somebody is about to ask what is visible of it.</summary>
    internal void Foresee()
    {
        if (visible == null)
            Print();
    }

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

    /// <summary>Has it made ready for the interface, a file on another thread. The print waits until it is dropped.</summary>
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
            // In the middle of a frame, a file that is damaged or gone only leaves a gap.
            sheet.Erase(SKColors.Empty);
            using var codec = SKCodec.Create(file);
            codec?.GetPixels(sheet.Info, sheet.GetPixels());
        }
        return new(sheet, PicturePrint.Halves(this));
    }

    /// <summary>Writes it as a PNG file.</summary>
    public void Save(string path)
    {
        using var image = SKImage.FromPixelCopy(Shape, Pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var written = File.Create(path);
        data.SaveTo(written);
    }
}

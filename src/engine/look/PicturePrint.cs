using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tollaven.Engine;

/// <summary>
/// A picture that is ready to be shown in the interface. Its resolution fits the window, and its colours are premultiplied
/// with the opacity. Otherwise transparent parts would leave dark rims when the picture is shown smaller.
/// </summary>
sealed class PicturePrint : IDisposable
{
    // Large pictures are painted for windows that are 1440 pixels high or more, so small windows need only half of their size.
    // Icons are smaller than LargePixels and stay as they are.
    const int SmallWindowLines = 800, LargePixels = 100_000;
    const uint FaintestSeen = 8u << 24; // an opacity of 8 out of 255

    readonly SKBitmap sheet;

    public PicturePrint(SKBitmap whole, bool isHalved)
    {
        sheet = whole;
        Visible = VisibleOf(whole);
        IsHalved = isHalved;
        if (!isHalved)
            return;
        using (whole)
            sheet = whole.Resize(new SKSizeI(whole.Width / 2, whole.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>The height of the window in pixels. 0 without a window.</summary>
    public static int WindowLines { get; set; }

    public static bool Halves(Picture picture) => WindowLines <= SmallWindowLines && picture.Width * picture.Height >= LargePixels;

    public bool IsHalved { get; }
    public int Width => sheet.Width;
    public int Height => sheet.Height;
    public ReadOnlySpan<byte> Pixels => sheet.GetPixelSpan();
    /// <summary>The bounds of everything that isn't transparent, in pixels of the original picture.</summary>
    public (int X, int Y, int Width, int Height) Visible { get; }

    static (int, int, int, int) VisibleOf(SKBitmap whole)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(whole.GetPixelSpan());
        var (left, top, right, bottom) = (whole.Width, whole.Height, 0, 0);
        for (var y = 0; y < whole.Height; y++)
        {
            var row = pixels.Slice(y * whole.Width, whole.Width);
            if (row.IndexOfAnyInRange(FaintestSeen, uint.MaxValue) is not (>= 0 and var first))
                continue;
            var last = row.LastIndexOfAnyInRange(FaintestSeen, uint.MaxValue);
            (left, top, right, bottom) = (Math.Min(left, first), Math.Min(top, y), Math.Max(right, last + 1), y + 1);
        }
        return right == 0 ? (0, 0, whole.Width, whole.Height) : (left, top, right - left, bottom - top);
    }

    public void Dispose() => sheet.Dispose();
}

using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Pictures in the memory of the graphics chip. They come when first used and leave when nobody wants them any more.</summary>
sealed class GpuPictures(GL gl) : IDisposable
{
    sealed class Entry
    {
        public uint Texture;
        public int Version = -1;
        public long LastUse;
        public bool? IsSmooth;
        public bool IsHalved;
    }

    const int KeptFrames = 1800;
    /// <summary>So many pixels of new prints a frame takes in; the rest show a frame later.</summary>
    /// <remarks>Counted, not timed: without a graphics chip the first of them waits until all before it is drawn.</remarks>
    const int MostNewPixels = 2_000_000;
    /// <summary>So long a frame waits for prints that are still being made.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(20);

    readonly Dictionary<Picture, Entry> entries = [];
    readonly Stopwatch waited = new();
    long frame;
    int newPixels;
    bool hurries;

    /// <summary>This frame waits for all its prints, however long they take.</summary>
    public void Hurry() => hurries = true;

    /// <summary>Makes it the picture that shaders read from this unit. Not smooth, each place shows its nearest pixel.</summary>
    public void Bind(Picture picture, int unit, bool smooth = true)
    {
        var entry = Use(picture, unit, smooth);
        if (entry.Version != picture.Version)
            Upload(entry, picture, picture.Width, picture.Height, picture.Pixels);
    }

    /// <summary>Lets a picture's print begin, so that the prints of one window are made side by side.</summary>
    public void Expect(Picture picture)
    {
        if (!entries.TryGetValue(picture, out var entry) || !IsUpToDate(entry, picture))
            picture.Print();
    }

    /// <summary>The same as Bind for the interface, which shows prints. False while there is none yet.</summary>
    public bool BindPrint(Picture picture)
    {
        var entry = Use(picture, Units.Picture, smooth: true);
        if (IsUpToDate(entry, picture))
            return true;
        var printing = picture.Print();
        if (hurries || newPixels < MostNewPixels && IsMadeInTime(printing))
        {
            var print = printing.Result;
            newPixels += print.Width * print.Height;
            Upload(entry, picture, print.Width, print.Height, print.Pixels);
            entry.IsHalved = print.IsHalved;
            picture.DropPrint();
        }
        return entry.Version >= 0;
    }

    bool IsMadeInTime(Task printing)
    {
        waited.Start();
        var isMade = printing.Wait(Math.Max(0, (int)(Patience - waited.Elapsed).TotalMilliseconds));
        waited.Stop();
        return isMade;
    }

    static bool IsUpToDate(Entry entry, Picture picture) =>
        entry.Version == picture.Version && entry.IsHalved == PicturePrint.Halves(picture);

    Entry Use(Picture picture, int unit, bool smooth)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        if (!entries.TryGetValue(picture, out var entry))
            entries[picture] = entry = new() { Texture = gl.GenTexture() };
        gl.BindTexture(TextureTarget.Texture2D, entry.Texture);
        entry.LastUse = frame;
        if (entry.IsSmooth == smooth)
            return entry;
        entry.IsSmooth = smooth;
        var (smaller, larger) = smooth ? (GLEnum.LinearMipmapLinear, GLEnum.Linear) : (GLEnum.NearestMipmapNearest, GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)smaller);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)larger);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        return entry;
    }

    void Upload(Entry entry, Picture picture, int width, int height, ReadOnlySpan<byte> pixels)
    {
        entry.Version = picture.Version;
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    public void EndFrame()
    {
        waited.Reset();
        (newPixels, hurries) = (0, false);
        if (++frame % 30 == 0)
            Forget(KeptFrames);
    }

    /// <summary>Forgets all pictures that were not seen in so many frames.</summary>
    public void Forget(int keptFrames)
    {
        foreach (var (picture, entry) in entries)
        {
            if (frame - entry.LastUse <= (picture.IsForgotten ? 1 : keptFrames))
                continue;
            gl.DeleteTexture(entry.Texture);
            entries.Remove(picture);
        }
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values)
            gl.DeleteTexture(entry.Texture);
    }
}

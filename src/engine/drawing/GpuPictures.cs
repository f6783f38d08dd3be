using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Pictures in the memory of the graphics chip. They are uploaded when they are first used, and deleted when unused.</summary>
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

    const int KeptFrames = 1800; // without use
    /// <summary>After this many new pixels in a frame, the remaining pictures are uploaded in the next one.</summary>
    /// <remarks>
    /// Counted, because measuring the time doesn't work: without a graphics chip, the first upload waits until everything before it is
    /// drawn.
    /// </remarks>
    const int MostNewPixels = 2_000_000;
    /// <summary>How long a frame waits for prints that are still being made.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(20);

    readonly Dictionary<Picture, Entry> entries = [];
    readonly Stopwatch waited = new();
    long frame;
    int newPixels;
    bool hurries;

    /// <summary>Lets this frame wait for all its prints, however long they take.</summary>
    public void Hurry() => hurries = true;

    /// <summary>Lets shaders read the picture from this texture unit.</summary>
    /// <param name="smooth">False for hard pixels, without blending between them.</param>
    public void Bind(Picture picture, int unit, bool smooth = true)
    {
        var entry = Use(picture, unit, smooth);
        if (entry.Version != picture.Version)
            Upload(entry, picture, picture.Width, picture.Height, picture.Pixels);
    }

    /// <summary>Begins to make a print that will soon be needed, so that all prints of a window are made in parallel.</summary>
    public void Expect(Picture picture)
    {
        if (!entries.TryGetValue(picture, out var entry) || !IsUpToDate(entry, picture))
            picture.Print();
    }

    /// <summary>Like Bind, but for the interface, which shows prints. Returns false while there is nothing to show yet.</summary>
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

    /// <summary>Deletes all pictures that have not been used for this many frames.</summary>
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

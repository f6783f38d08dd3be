using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Pictures in the memory of the graphics chip. They come when first used and leave when nobody wants them any more.</summary>
sealed class GpuPictures(GL gl, bool multiplied = false) : IDisposable
{
    sealed class Entry
    {
        public uint Texture;
        public int Version;
        public long LastUse;
        public bool? IsSmooth;
    }

    const int KeptFrames = 3600;

    readonly Dictionary<Picture, Entry> entries = [];
    readonly List<Picture> unused = [];
    long frame;

    /// <summary>Makes it the picture that shaders read from this unit. Not smooth, each spot shows its nearest pixel.</summary>
    public void Bind(Picture picture, int unit, bool smooth = true)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        if (!entries.TryGetValue(picture, out var entry))
        {
            entries[picture] = entry = new() { Texture = gl.GenTexture(), Version = -1 };
            gl.BindTexture(TextureTarget.Texture2D, entry.Texture);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        }
        gl.BindTexture(TextureTarget.Texture2D, entry.Texture);
        entry.LastUse = frame;
        if (entry.IsSmooth != smooth)
        {
            entry.IsSmooth = smooth;
            var (smaller, larger) = smooth ? (GLEnum.LinearMipmapLinear, GLEnum.Linear) : (GLEnum.NearestMipmapNearest, GLEnum.Nearest);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)smaller);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)larger);
        }
        if (entry.Version == picture.Version)
            return;
        entry.Version = picture.Version;
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)picture.Width, (uint)picture.Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, multiplied ? Multiplied(picture.Pixels) : picture.Pixels);
        gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    /// <summary>With the opacity worked into the colours, clear spots leave no dark rims when a picture is shown smaller.</summary>
    static byte[] Multiplied(byte[] pixels)
    {
        const uint Solid = 0xFF000000;
        var spots = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        if (!spots.ContainsAnyExceptInRange(Solid, uint.MaxValue))
            return pixels;
        // Most spots of a large picture are solid or clear, and need no reckoning.
        var result = new byte[pixels.Length];
        var copies = MemoryMarshal.Cast<byte, uint>(result.AsSpan());
        for (var i = 0; i < spots.Length; i++)
        {
            var (spot, opacity) = (spots[i], spots[i] >> 24);
            if (opacity == 255)
                copies[i] = spot;
            else if (opacity > 0)
                copies[i] = spot & Solid | Faded(spot >> 16) << 16 | Faded(spot >> 8) << 8 | Faded(spot);
            uint Faded(uint colour) => ((colour & 255) * opacity + 127) / 255;
        }
        return result;
    }

    internal void EndFrame()
    {
        if (++frame % 30 != 0)
            return;
        foreach (var (picture, entry) in entries)
        {
            if (frame - entry.LastUse > (picture.IsForgotten ? 1 : KeptFrames))
                unused.Add(picture);
        }
        foreach (var picture in unused)
        {
            gl.DeleteTexture(entries[picture].Texture);
            entries.Remove(picture);
        }
        unused.Clear();
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values)
            gl.DeleteTexture(entry.Texture);
    }
}

using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Turns what Look holds into pixels, one pass after the other.</summary>
public sealed unsafe class Renderer : IDisposable
{
    readonly GL gl;
    readonly Look look;

    internal Renderer(Func<string, nint> function, Look look)
    {
        this.look = look;
        gl = GL.GetApi(function);
    }

    /// <summary>Draws the frame into the window.</summary>
    internal void Draw(Vector2 size) => Draw(size, framebuffer: 0);

    void Draw(Vector2 size, uint framebuffer)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
        gl.ClearColor(0.72f, 0.89f, 0.98f, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }

    /// <summary>Draws the frame once more, for the eye of a tool.</summary>
    internal Picture Picture(Vector2 size)
    {
        var (width, height) = ((int)size.X, (int)size.Y);
        var framebuffer = gl.GenFramebuffer();
        var colour = gl.GenRenderbuffer();
        var depth = gl.GenRenderbuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, colour);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Rgba8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, colour);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, depth);
        Draw(size, framebuffer);

        var rows = new byte[width * height * 4];
        fixed (byte* first = rows)
            gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        gl.DeleteFramebuffer(framebuffer);
        gl.DeleteRenderbuffer(colour);
        gl.DeleteRenderbuffer(depth);

        // OpenGL begins at the bottom.
        var pixels = new byte[rows.Length];
        for (var y = 0; y < height; y++)
            rows.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        return new("frame", width, height, pixels);
    }

    public void Dispose() => gl.Dispose();
}

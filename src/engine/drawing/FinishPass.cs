using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>
/// Lets the world be drawn into a picture first, and copies that into the window. This allows smooth edges, another resolution, and halos
/// around bright things. It is always done, because some drivers compile all shaders again for another kind of picture.
/// </summary>
sealed class FinishPass : IDisposable
{
    readonly GL gl;
    readonly Look look;
    readonly Shader copy, edges, bright, blur;
    readonly Target smooth, half, other;
    readonly uint empty;
    readonly int mostSamples;
    Target? world;
    int samples;

    public FinishPass(GL gl, Look look)
    {
        this.gl = gl;
        this.look = look;
        copy = new(gl, ["screen.vert"], ["copy.frag"]);
        edges = new(gl, ["screen.vert"], ["edges.frag"]);
        bright = new(gl, ["screen.vert"], ["bright.frag"]);
        blur = new(gl, ["screen.vert"], ["blur.frag"]);
        smooth = new(gl);
        half = new(gl);
        other = new(gl);
        empty = gl.GenVertexArray();
        mostSamples = gl.GetInteger(GLEnum.MaxSamples);
    }

    bool Glows => look.Quality.Bloom && look.Bloom > 0.01f;
    int Samples => Math.Max(1, Math.Min(look.Quality.Samples, mostSamples));
    bool SmoothsEdges => Samples == 1 && look.SmoothsEdges;

    /// <summary>The size of the picture that the world is drawn into, in pixels.</summary>
    public Vector2 Size => world!.Size;

    /// <summary>Redirects the following draw calls into the picture.</summary>
    public void Begin(Vector2 size)
    {
        if (world == null || samples != Samples)
        {
            world?.Dispose();
            world = new(gl, hasDepth: true, samples = Samples);
        }
        world.Use(Vector2.Max(Vector2.One, new(MathF.Round(size.X * look.Scale), MathF.Round(size.Y * look.Scale))));
    }

    /// <summary>Copies the picture into the window, and adds the halos.</summary>
    public void End(Vector2 size, uint target)
    {
        var seen = world!;
        if (samples > 1)
        {
            smooth.Use(world!.Size);
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, world.Framebuffer);
            var (width, height) = ((int)world.Size.X, (int)world.Size.Y);
            gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
            seen = smooth;
        }
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(empty);
        if (Glows)
            MakeHalos(seen, size);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
        seen.Bind();
        (SmoothsEdges ? edges : copy).Use();
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        if (Glows)
        {
            copy.Use();
            // Blended so that pixels that are already bright hardly become brighter.
            gl.Enable(EnableCap.Blend);
            gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcColor);
            half.Bind();
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
            gl.Disable(EnableCap.Blend);
        }
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
    }

    void MakeHalos(Target seen, Vector2 size)
    {
        var small = Vector2.Max(Vector2.One, new(MathF.Round(size.X / 4), MathF.Round(size.Y / 4)));
        half.Use(small);
        seen.Bind();
        bright.Use().Set("step", Vector2.One / seen.Size);
        bright.Set("strength", look.Bloom);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        blur.Use();
        for (var reach = 1; reach <= 4; reach *= 2)
        {
            other.Use(small);
            half.Bind();
            blur.Set("step", new Vector2(reach / small.X, 0));
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
            half.Use(small);
            other.Bind();
            blur.Set("step", new Vector2(0, reach / small.Y));
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        }
    }

    public void Dispose()
    {
        copy.Dispose();
        edges.Dispose();
        bright.Dispose();
        blur.Dispose();
        world?.Dispose();
        smooth.Dispose();
        half.Dispose();
        other.Dispose();
        gl.DeleteVertexArray(empty);
    }
}

using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>
/// Draws a bright line around what is pointed out. Each thing first marks its own pixels; then it is drawn again, shifted a little to
/// every side, and only what stands out over the marks is seen. So the line is equally wide everywhere, also around sharp corners.
/// </summary>
sealed class OutlinePass(GL gl, Look look, Batches batches) : IDisposable
{
    const int Sides = 8;
    const float Line = 2.8f, Edge = 5; // pixels of a window 720 high, from the thing's own edge

    readonly Shader stiff = new(gl, ["frame", "place", "outline.vert"], ["outline.frag"]);
    Shader? bending;

    public void Draw(Vector2 size, RenderReport report)
    {
        if (look.Outlines.Count == 0)
            return;
        gl.Enable(EnableCap.StencilTest);
        gl.Disable(EnableCap.DepthTest);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        for (var i = 0; i < look.Outlines.Count; i++)
            Draw(look.Outlines[i], size, report);
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gl.Enable(EnableCap.DepthTest);
        gl.Disable(EnableCap.StencilTest);
    }

    void Draw(Outline outline, Vector2 size, RenderReport report)
    {
        foreach (var mesh in outline.Meshes)
        {
            if (mesh is { IsLive: true, Visible: true })
                batches.Add(mesh);
        }
        batches.Upload();

        gl.Clear(ClearBufferMask.StencilBufferBit);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
        gl.ColorMask(false, false, false, false);
        gl.StencilFunc(StencilFunction.Always, 1, 0xff);
        DrawAll(default, default, report);
        gl.ColorMask(true, true, true, true);
        gl.StencilFunc(StencilFunction.Notequal, 1, 0xff);
        var pixel = new Vector2(2 / size.X, 2 / size.Y) * (size.Y / 720);
        Around(Line * pixel, outline.Colour, report);
        Around(Edge * pixel, outline.Edge, report);
        batches.Clear();
    }

    void Around(Vector2 radius, Colour colour, RenderReport report)
    {
        for (var i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Sides);
            DrawAll(new Vector2(cos, sin) * radius, colour, report);
        }
    }

    void DrawAll(Vector2 shift, Colour colour, RenderReport report)
    {
        foreach (var batch in batches.InUse)
        {
            batch.Mesh.Bind(batches.Buffer, batch.First);
            var shader = (batch.Bends ? bending ??= MakeBending() : stiff).Use();
            shader.Set("shift", shift);
            shader.Set("line", new Vector4(colour.R, colour.G, colour.B, colour.A));
            for (var i = 0; i < batch.Pipes.Length; i++)
            {
                if (batch.Pipes[i].Blending == Blending.Patch)
                    continue;
                var part = batch.Mesh.Parts[i];
                batch.Mesh.Draw(part.From, part.Count, batch.Views.Count);
                report.Count(part.Count / 3 * batch.Views.Count);
            }
        }
    }

    Shader MakeBending()
    {
        var shader = new Shader(gl, ["frame", "place", "outline.vert"], ["outline.frag"], ["BONES"]).Use();
        shader.Set("pose", Units.Pose);
        return shader;
    }

    public void Dispose()
    {
        stiff.Dispose();
        bending?.Dispose();
    }
}

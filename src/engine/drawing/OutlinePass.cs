using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Draws the bright lines around things that can be used.</summary>
sealed class OutlinePass : IDisposable
{
    const float Line = 2.8f / 720, Edge = 4.6f / 720; // from the thing to their end, in heights of the picture

    readonly GL gl;
    readonly Look look;
    readonly Batches batches;
    readonly Target mask, rough;
    readonly Shader stiff, bending, fill, line;
    readonly uint empty;

    public OutlinePass(GL gl, Look look, Batches batches)
    {
        (this.gl, this.look, this.batches) = (gl, look, batches);
        (mask, rough) = (new(gl), new(gl));
        stiff = new(gl, ["place", "shadow.vert"], ["mask.frag"]);
        bending = new(gl, ["place", "shadow.vert"], ["mask.frag"], ["BONES"]);
        bending.Use().Set("pose", Units.Pose);
        fill = new(gl, ["screen.vert"], ["rough.frag"]);
        line = new(gl, ["screen.vert"], ["outline.frag"]);
        line.Use().Set("rough", 1);
        line.Set("steps", 12);
        empty = gl.GenVertexArray();
    }

    public void Draw(Vector2 size, uint target, Matrix4x4 toClip, RenderReport report)
    {
        for (var i = 0; i < look.Outlines.Count; i++)
            Draw(look.Outlines[i], size, target, toClip, report);
    }

    void Draw(Outline outline, Vector2 size, uint target, Matrix4x4 toClip, RenderReport report)
    {
        var (least, most) = (size, Vector2.Zero);
        foreach (var view in outline.Meshes)
        {
            if (!view.IsLive || !view.Visible || view.Mesh.Parts is [{ Material: "Shadow" }])
                continue;
            batches.Add(view);
            Widen(view.Bounds, toClip, size, ref least, ref most);
        }
        var thick = size.Y * Edge;
        least = Vector2.Max(least - new Vector2(thick + 2), Vector2.Zero);
        most = Vector2.Min(most + new Vector2(thick + 2), size);
        if (most.X <= least.X || most.Y <= least.Y)
        {
            batches.Clear();
            return;
        }

        // Only this part of the picture is touched.
        gl.Enable(EnableCap.ScissorTest);
        Cut(least, most);
        gl.Disable(EnableCap.DepthTest);
        mask.Use(size);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.ColorMask(true, false, false, false);
        Fill(toClip, report);
        gl.ColorMask(false, true, false, false);
        if (look.InHands.Alive() is { } held)
            AddAll(held);
        Fill(toClip, report);
        gl.ColorMask(true, true, true, true);

        // Cells as wide as the line reaches to both sides: an empty one has no line in it.
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(empty);
        var cells = new Vector2(MathF.Ceiling(size.X / thick / 2), MathF.Ceiling(size.Y / thick / 2));
        rough.Use(cells);
        var (first, last) = (least / size * cells, most / size * cells);
        gl.Scissor((int)first.X - 1, (int)first.Y - 1, (uint)(last.X - first.X) + 3, (uint)(last.Y - first.Y) + 3);
        mask.Bind();
        fill.Use().Set("cell", Vector2.One / cells);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);

        Cut(least, most);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        rough.Bind(1);
        mask.Bind();
        line.Use().Set("lineReach", new Vector2(size.Y * Line) / size);
        line.Set("edgeReach", new Vector2(size.Y * Edge) / size);
        line.Set("line", Seen(outline.Colour));
        line.Set("edge", Seen(outline.Edge));
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Enable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.DepthTest);
        gl.Disable(EnableCap.ScissorTest);
    }

    void AddAll(Node branch)
    {
        for (var i = 0; i < branch.Components.Count; i++)
        {
            if (branch.Components[i] is MeshView { IsLive: true, Visible: true } view)
                batches.Add(view);
        }
        for (var i = 0; i < branch.Children.Count; i++)
            AddAll(branch.Children[i]);
    }

    /// <summary>Fills the mask with all that was added.</summary>
    void Fill(Matrix4x4 toClip, RenderReport report)
    {
        batches.Upload();
        foreach (var batch in batches.InUse)
        {
            (batch.Bends ? bending : stiff).Use().Set("toPicture", toClip);
            batch.Mesh.Bind(batches.Buffer, batch.First);
            foreach (var part in batch.Mesh.Parts)
            {
                if (part.Material == "Shadow")
                    continue;
                batch.Mesh.Draw(part.From, part.Count, batch.Views.Count);
                report.Count(part.Count / 3 * batch.Views.Count);
            }
        }
        batches.Clear();
    }

    void Cut(Vector2 least, Vector2 most) =>
        gl.Scissor((int)least.X, (int)least.Y, (uint)MathF.Ceiling(most.X - least.X) + 1, (uint)MathF.Ceiling(most.Y - least.Y) + 1);

    static Vector4 Seen(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);

    /// <summary>Makes the part of the picture large enough for a box; counted from the bottom left.</summary>
    static void Widen(Box box, Matrix4x4 toClip, Vector2 size, ref Vector2 least, ref Vector2 most)
    {
        for (var i = 0; i < 8; i++)
        {
            var corner = new Vector3(
                (i & 1) == 0 ? box.Least.X : box.Most.X, (i & 2) == 0 ? box.Least.Y : box.Most.Y, (i & 4) == 0 ? box.Least.Z : box.Most.Z);
            var seen = Vector4.Transform(corner, toClip);
            if (seen.W < 0.01f) // beside the eye: it may be anywhere
            {
                (least, most) = (Vector2.Zero, size);
                return;
            }
            var at = (new Vector2(seen.X, seen.Y) / seen.W + Vector2.One) / 2 * size;
            (least, most) = (Vector2.Min(least, at), Vector2.Max(most, at));
        }
    }

    public void Dispose()
    {
        mask.Dispose();
        rough.Dispose();
        stiff.Dispose();
        bending.Dispose();
        fill.Dispose();
        line.Dispose();
        gl.DeleteVertexArray(empty);
    }
}

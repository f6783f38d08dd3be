using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>
/// Draws the bright lines around things that can be used. First, it marks the pixels of the thing itself. Then it draws each edge of the
/// thing's silhouette as a broad line. Only the half outside the marked pixels is visible, and only where nothing is in front of it.
/// </summary>
sealed unsafe class OutlinePass : IDisposable
{
    const float Line = 2.8f / 720, Edge = 4.6f / 720; // from the thing to the outer end, as a share of the picture's height

    readonly GL gl;
    readonly Look look;
    readonly Batches batches;
    readonly Shader rigid, skinned, line;
    readonly uint array, buffer;
    readonly Silhouette silhouette = new();

    public OutlinePass(GL gl, Look look, Batches batches)
    {
        this.gl = gl;
        this.look = look;
        this.batches = batches;
        rigid = new(gl, ["place", "shadow.vert"], ["mask.frag"]);
        skinned = new Shader(gl, ["place", "shadow.vert"], ["mask.frag"], ["BONES"]).Use();
        skinned.Set("pose", Units.Pose);
        line = new(gl, ["outline.vert"], ["outline.frag"]);
        array = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        foreach (var (number, floats, from) in ((uint, int, int)[])[(0, 3, 0), (1, 2, 12), (2, 2, 20)])
        {
            gl.EnableVertexAttribArray(number);
            gl.VertexAttribPointer(number, floats, VertexAttribPointerType.Float, false, (uint)sizeof(Silhouette.Vertex), (void*)from);
        }
    }

    /// <summary>Draws the lines into the current picture. The world must already be in it.</summary>
    public void Draw(Vector2 size, Matrix4x4 toClip)
    {
        if (look.Outlines.Count == 0)
            return;
        Begin();
        for (var i = 0; i < look.Outlines.Count; i++)
            Draw(look.Outlines[i], size, toClip);
        End();
    }

    /// <summary>Lets the driver finish these shaders before the player first aims at something.</summary>
    public void WarmUp()
    {
        Begin();
        if (look.Meshes.Count > 0)
            batches.Add(look.Meshes[0]);
        Mark(default);
        Span<Silhouette.Vertex> nothing = stackalloc Silhouette.Vertex[3];
        BeginLines(nothing, Vector2.One);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        End();
    }

    void Begin()
    {
        gl.Enable(EnableCap.StencilTest);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
    }

    void End()
    {
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gl.Disable(EnableCap.StencilTest);
    }

    void Draw(Outline outline, Vector2 size, Matrix4x4 toClip)
    {
        var (lineEnd, edgeEnd) = (size.Y * Line, size.Y * Edge);
        silhouette.Begin(toClip, size, edgeEnd + 1);
        foreach (var view in outline.Meshes)
        {
            if (!view.IsLive || !view.Visible)
                continue;
            batches.Add(view);
            silhouette.Trace(view);
        }
        if (look.InHands.Alive() is { } held)
            AddAll(held);
        Mark(toClip);

        BeginLines(silhouette.Vertices, size);
        // Each pixel is only painted once, by the first line that covers it. So the soft rim comes last. Otherwise it would leave gaps in
        // lines that cross it.
        Draw(0, lineEnd, outline.Colour);
        Draw(0, edgeEnd, outline.Edge);
        Draw(edgeEnd, edgeEnd + 1, outline.Edge);
    }

    void BeginLines(ReadOnlySpan<Silhouette.Vertex> vertices, Vector2 size)
    {
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, vertices, BufferUsageARB.StreamDraw);
        gl.StencilFunc(StencilFunction.Notequal, 1, 0xff);
        line.Use().Set("size", size);
    }

    /// <summary>Marks the pixels of everything that was added.</summary>
    void Mark(Matrix4x4 toClip)
    {
        gl.Clear(ClearBufferMask.StencilBufferBit);
        gl.StencilFunc(StencilFunction.Always, 1, 0xff);
        gl.ColorMask(false, false, false, false);
        gl.Disable(EnableCap.DepthTest);
        batches.Upload();
        foreach (var batch in batches.InUse)
        {
            (batch.HasBones ? skinned : rigid).Use().Set("toPicture", toClip);
            batch.Mesh.Bind(batches.Buffer, batch.First);
            foreach (var part in batch.Mesh.Parts)
            {
                if (part.Material == "Shadow")
                    continue;
                batch.Mesh.Draw(part.From, part.Count, batch.Views.Count);
            }
        }
        batches.Clear();
        gl.Enable(EnableCap.DepthTest);
        gl.ColorMask(true, true, true, true);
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

    void Draw(float begin, float end, Colour colour)
    {
        line.Set("begin", begin);
        line.Set("end", end);
        line.Set("colour", new Vector4(colour.R, colour.G, colour.B, colour.A));
        gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)silhouette.Vertices.Length);
    }

    public void Dispose()
    {
        rigid.Dispose();
        skinned.Dispose();
        line.Dispose();
        gl.DeleteVertexArray(array);
        gl.DeleteBuffer(buffer);
    }
}

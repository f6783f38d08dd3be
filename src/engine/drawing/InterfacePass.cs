using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Draws all canvases, on the screen and in the world. Their triangles are only built again when a canvas has changed.</summary>
sealed unsafe class InterfacePass : IDisposable
{
    sealed class Buffers
    {
        public uint Array, Vertices, Indices;
        public double SeenAt;
    }

    // There are six shaders for the screen: three kinds, first without and then with an opening. The same six for the world follow.
    const int FirstInWorld = 6;

    readonly GL gl;
    readonly Interface windows;
    readonly GpuPictures pictures;
    readonly Shader[] shaders = new Shader[12];
    readonly Dictionary<Canvas, Buffers> buffers = [];
    readonly List<(float Depth, Matrix4x4 ToScreen, Canvas Canvas)> signs = [];
    readonly List<(Canvas Canvas, float Opacity)> leaving = [];
    readonly uint letters;
    int lettersVersion = -1, lettersHeight, finishedLines;

    public InterfacePass(GL gl, Interface windows)
    {
        this.gl = gl;
        this.windows = windows;
        pictures = new(gl);
        string[] kinds = ["SURFACE", "PICTURE", "LETTERS"];
        for (var i = 0; i < shaders.Length; i++)
        {
            List<string> switches = [kinds[i % 3]];
            if (i / 3 % 2 == 1)
                switches.Add("OPENING");
            if (i >= FirstInWorld)
                switches.Add("WORLD");
            shaders[i] = new(gl, ["interface.vert"], ["interface.frag"], [.. switches]);
        }
        letters = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, letters);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
    }

    /// <summary>Lets the next frame wait for all its pictures.</summary>
    public void Hurry() => pictures.Hurry();

    public void ForgetUnseenPictures() => pictures.Forget(keptFrames: 1);

    /// <summary>Draws the canvases in the world. The world's depth must still be there, so that a car can hide a sign.</summary>
    public void DrawInWorld(Vector2 size, Matrix4x4 worldToClip, RenderReport report)
    {
        Begin();
        DrawSigns(size, worldToClip, report);
        End();
    }

    public void Draw(Vector2 size, double now)
    {
        Begin();
        gl.Disable(EnableCap.DepthTest);
        var toClip = Matrix4x4.CreateScale(2 / size.X, -2 / size.Y, 1) * Matrix4x4.CreateTranslation(-1, 1, 0);
        FindLeaving(now);
        var left = 0;
        foreach (var canvas in windows.active)
        {
            if (canvas.IsInWorld)
                continue;
            for (; left < leaving.Count && leaving[left].Canvas.Level < canvas.Level; left++)
                Paint(leaving[left].Canvas, toClip, leaving[left].Opacity);
            Draw(canvas, toClip * canvas.Tilting, canvas.PixelsPerUnit, report: null);
            if (buffers.TryGetValue(canvas, out var buffer))
                buffer.SeenAt = now;
        }
        for (; left < leaving.Count; left++)
            Paint(leaving[left].Canvas, toClip, leaving[left].Opacity);
        End();
        pictures.EndFrame();
        ForgetClosed();
    }

    /// <summary>Finds closed windows that are still fading out, lowest first. Their buffers still have the last frame.</summary>
    void FindLeaving(double now)
    {
        leaving.Clear();
        foreach (var (canvas, buffer) in buffers)
        {
            if (canvas.IsActive || canvas.IsDestroyed || WindowAround(canvas) is not { IsActive: false } window
                || now - buffer.SeenAt >= window.FadeOutSeconds)
                continue;
            var at = leaving.Count;
            while (at > 0 && leaving[at - 1].Canvas.Level > canvas.Level)
                at--;
            leaving.Insert(at, (canvas, 1 - (float)(now - buffer.SeenAt) / window.FadeOutSeconds));
        }
    }

    static Canvas? WindowAround(Node? node)
    {
        while (node is not (null or Canvas { FadeOutSeconds: > 0 }))
            node = node.Parent;
        return (Canvas?)node;
    }

    /// <summary>Lets the driver finish these shaders before the first window or sign needs them.</summary>
    /// <param name="inWorld">True for signs in the world, false for windows.</param>
    public void WarmUp(bool inWorld)
    {
        var nothing = Prepare();
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, new Vertex[3], BufferUsageARB.StreamDraw);
        Begin();
        if (!inWorld)
            gl.Disable(EnableCap.DepthTest);
        foreach (var (i, shader) in (inWorld ? shaders[FirstInWorld..] : shaders[..FirstInWorld]).Index())
        {
            shader.Use();
            if ((Graphic.Kind)(i % 3) == Graphic.Kind.Picture)
                pictures.Bind(new(2, 2, new byte[16]), 0);
            else
                BindLetters();
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        }
        End();
        Delete(nothing);
    }

    void Begin()
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    void End()
    {
        gl.BindVertexArray(0);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.Enable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>Draws the canvases in the world, from far to near.</summary>
    void DrawSigns(Vector2 size, Matrix4x4 worldToClip, RenderReport report)
    {
        signs.Clear();
        foreach (var canvas in windows.active)
        {
            if (!canvas.IsInWorld)
                continue;
            var toScreen = canvas.InWorld * worldToClip;
            var middle = Vector4.Transform(new Vector3(canvas.Size / 2, 0), toScreen);
            var reach = middle.W + 2 * canvas.Size.Length() / canvas.UnitsPerMetre; // generous, so that no corner is further out
            if (middle.W > 0 && IsFacing(toScreen) && MathF.Abs(middle.X) < reach && MathF.Abs(middle.Y) < reach)
                signs.Add((middle.W, toScreen, canvas));
        }
        signs.Sort(static (one, other) => other.Depth.CompareTo(one.Depth));
        var lens = size.Y / 2 * new Vector3(worldToClip.M12, worldToClip.M22, worldToClip.M32).Length();
        foreach (var (depth, toScreen, canvas) in signs)
        {
            var pixels = lens / depth / canvas.UnitsPerMetre;
            if (pixels * canvas.Size.Y < 3)
                continue;
            // Soft edges must be about a pixel wide at any distance. For that, it is enough to build a sign again whenever its distance
            // has doubled or halved.
            Draw(canvas, toScreen, MathF.Pow(2, MathF.Round(MathF.Log2(pixels))), report);
        }
    }

    /// <summary>True if the camera is in front of the sign. From behind, its corners run the other way round.</summary>
    static bool IsFacing(Matrix4x4 toScreen)
    {
        var across = new Vector3(toScreen.M11, toScreen.M12, toScreen.M14);
        var down = new Vector3(toScreen.M21, toScreen.M22, toScreen.M24);
        var corner = new Vector3(toScreen.M41, toScreen.M42, toScreen.M44);
        return Vector3.Dot(Vector3.Cross(across, down), corner) < 0;
    }

    void Draw(Canvas canvas, Matrix4x4 toClip, float pixelsPerUnit, RenderReport? report)
    {
        var changed = canvas.sheet.Compose(canvas, pixelsPerUnit);
        if (canvas.sheet.Batches.Count == 0)
            return;
        if (!buffers.TryGetValue(canvas, out var buffer))
        {
            buffers[canvas] = buffer = Prepare();
            changed = true;
        }
        if (changed)
        {
            gl.BindVertexArray(buffer.Array);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Vertices);
            gl.BufferData(BufferTargetARB.ArrayBuffer, canvas.sheet.Vertices, BufferUsageARB.StreamDraw);
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, canvas.sheet.Indices, BufferUsageARB.StreamDraw);
        }
        var batches = canvas.sheet.Batches;
        for (var i = 0; i < batches.Count && changed; i++)
        {
            if (batches[i].Source is { } picture)
                pictures.Expect(picture);
        }
        Paint(canvas, toClip, opacity: 1, report);
    }

    /// <summary>Draws a canvas as it was last built.</summary>
    void Paint(Canvas canvas, Matrix4x4 toClip, float opacity, RenderReport? report = null)
    {
        gl.BindVertexArray(buffers[canvas].Array);
        var batches = canvas.sheet.Batches;
        for (var i = 0; i < batches.Count; i++)
        {
            var batch = batches[i];
            if (batch.Kind == Graphic.Kind.Picture && !pictures.BindPrint(batch.Source!))
                continue;
            var shader = shaders[(int)batch.Kind + (batch.Opening != null ? 3 : 0) + (canvas.IsInWorld ? FirstInWorld : 0)].Use();
            shader.Set("toClip", toClip);
            shader.Set("opacity", opacity);
            if (batch.Kind == Graphic.Kind.Letters)
            {
                BindLetters();
                shader.Set("sheetSize", new Vector2(GlyphSheet.Width, lettersHeight));
            }
            if (batch.Opening is { } opening)
            {
                shader.Set("area", Middle(opening.Area, canvas.PixelsPerUnit));
                shader.Set("rounded", Middle(opening.Rounded, canvas.PixelsPerUnit));
                shader.Set("radius", opening.Radius * canvas.PixelsPerUnit);
            }
            gl.DrawElements(PrimitiveType.Triangles, (uint)batch.Count, DrawElementsType.UnsignedInt, (void*)(batch.From * sizeof(uint)));
            report?.Count(batch.Count / 3);
        }
    }

    static Vector4 Middle(Rect area, float scale) => new Vector4(area.Centre, area.Width / 2, area.Height / 2) * scale;

    Buffers Prepare()
    {
        var buffer = new Buffers { Array = gl.GenVertexArray(), Vertices = gl.GenBuffer(), Indices = gl.GenBuffer() };
        gl.BindVertexArray(buffer.Array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Vertices);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer.Indices);
        var size = (uint)sizeof(Vertex);
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)20);
        for (var i = 0u; i < 4; i++)
            gl.EnableVertexAttribArray(i);
        return buffer;
    }

    void BindLetters()
    {
        gl.BindTexture(TextureTarget.Texture2D, letters);
        var sheet = Fonts.Sheet;
        if (lettersVersion == sheet.Version)
            return;
        lock (Fonts.Gate)
        {
            gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
            if (lettersHeight != sheet.Height)
            {
                gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.R8, GlyphSheet.Width, (uint)sheet.Height, 0,
                    PixelFormat.Red, PixelType.UnsignedByte, sheet.Pixels);
            }
            else
            {
                gl.TexSubImage2D<byte>(TextureTarget.Texture2D, 0, 0, finishedLines, GlyphSheet.Width,
                    (uint)(sheet.OpenRow.To - finishedLines), PixelFormat.Red, PixelType.UnsignedByte,
                    sheet.Pixels.AsSpan(finishedLines * GlyphSheet.Width));
            }
            lettersVersion = sheet.Version;
            lettersHeight = sheet.Height;
            finishedLines = sheet.OpenRow.From;
        }
    }

    void ForgetClosed()
    {
        foreach (var (canvas, buffer) in buffers)
        {
            if (!canvas.IsDestroyed)
                continue;
            Delete(buffer);
            buffers.Remove(canvas);
        }
    }

    void Delete(Buffers buffer)
    {
        gl.DeleteVertexArray(buffer.Array);
        gl.DeleteBuffer(buffer.Vertices);
        gl.DeleteBuffer(buffer.Indices);
    }

    public void Dispose()
    {
        foreach (var buffer in buffers.Values)
            Delete(buffer);
        foreach (var shader in shaders)
            shader.Dispose();
        gl.DeleteTexture(letters);
        pictures.Dispose();
    }
}

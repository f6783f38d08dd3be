using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Draws the world in Look and the interface, in several passes.</summary>
public sealed unsafe class Renderer : IDisposable
{
    readonly GL gl;
    readonly Look look;
    readonly GpuPictures pictures;
    readonly Pipelines pipelines;
    readonly Batches batches;
    readonly ShadowPass shadows;
    readonly WorldPass world;
    readonly FinishPass finish;
    readonly OutlinePass outlines;
    readonly InterfacePass interfacePass;
    readonly ChipTimer timer;
    readonly uint frameBuffer;
    FrameData frame;

    internal Renderer(Func<string, nint> function, Look look, Interface windows)
    {
        this.look = look;
        gl = GL.GetApi(function);
        pictures = new(gl);
        pipelines = new(gl, look);
        batches = new(gl, pipelines);
        shadows = new(gl, batches);
        world = new(gl, look, pipelines, batches, pictures, shadows);
        finish = new(gl, look);
        outlines = new(gl, look, batches);
        interfacePass = new(gl, windows);
        timer = new(gl);
        frameBuffer = gl.GenBuffer();
        // Each pass relies on these settings and restores them at its end.
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Enable(EnableCap.CullFace);
        gl.FrontFace(FrontFaceDirection.CW);
    }

    public RenderReport Report { get; } = new();
    /// <summary>If true, each frame waits for its last pixel, as on a screen. Otherwise a hidden window would seem too fast.</summary>
    public bool Measures { get; set; }

    /// <summary>If true, ChipMilliseconds is measured.</summary>
    public bool TimesChip { get; set; }
    /// <summary>How long the graphics chip took for a frame a moment ago. 0 until there is a result.</summary>
    public double ChipMilliseconds => timer.Milliseconds;

    internal Machine Describe(int screenPixels) => new()
    {
        ScreenPixels = screenPixels,
        Chip = gl.GetStringS(StringName.Renderer),
        OpenGL = 10 * gl.GetInteger(GetPName.MajorVersion) + gl.GetInteger(GetPName.MinorVersion),
        LargestPicture = gl.GetInteger(GetPName.MaxTextureSize),
    };

    /// <summary>Draws the frame into the window.</summary>
    internal void Draw(Vector2 size, double now)
    {
        var isTimed = TimesChip && timer.Begin();
        Draw(size, now, target: 0);
        if (isTimed)
            timer.End();
        if (Measures)
            gl.Finish();
    }

    void Draw(Vector2 size, double now, uint target)
    {
        Report.Clear();
        if (pipelines.Follow(look.Quality))
            batches.ForgetAll();

        if (look.ShowsWorld && look.Camera.View != null)
            DrawWorld(size, now, target);
        else
        {
            Begin(size, target);
            Clear();
        }
        interfacePass.Draw(size, now);

        batches.EndFrame();
        pictures.EndFrame();
    }

    void Begin(Vector2 size, uint target)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
    }

    void Clear()
    {
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }

    /// <summary>
    /// Sets the depth of an area to the nearest possible value. The depth test then skips everything that would be drawn there.
    /// </summary>
    void KeepWorldOutOf(Rect area, Vector2 size, float scale)
    {
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)(area.X * scale), (int)((size.Y - area.Bottom) * scale), (uint)(area.Width * scale), (uint)(area.Height * scale));
        gl.ClearDepth(0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.ClearDepth(1);
        gl.Disable(EnableCap.ScissorTest);
    }

    void DrawWorld(Vector2 size, double now, uint target)
    {
        var lens = look.Camera.Lens;
        var toClip = look.Camera.ToClip;
        var frustum = new Frustum(toClip);
        world.Gather(lens, frustum, now);
        frame.SetSky(look.Sky);
        frame.ToClip = toClip;
        frame.Eye = new(lens.Place, look.Sky.Fog);
        frame.Time.X = (float)(now % 86400); // begins again after a day, because floats aren't exact enough for more
        shadows.Draw(look, ref frame, now);
        gl.BindBuffer(BufferTargetARB.UniformBuffer, frameBuffer);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameData), in frame, BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, Shader.FrameBinding, frameBuffer);

        finish.Begin(size);
        Clear();
        if (look.Covered is { } covered)
            KeepWorldOutOf(covered, size, look.Scale);
        world.Draw(toClip, frustum, Report);
        interfacePass.DrawInWorld(size, toClip, Report);
        outlines.Draw(finish.Size, toClip);
        finish.End(size, target);
    }

    /// <summary>
    /// Does the work now that would otherwise stall the frame in which a thing is first seen. It makes the coarser versions of meshes,
    /// and draws something with each shader, because drivers only finish shaders at their first use. None of it reaches the screen.
    /// </summary>
    /// <param name="dayIsReady">Called when only the evening's lights and rarely seen things are left to prepare.</param>
    /// <param name="rest">Returns how many seconds to pause after each 30 milliseconds of work. Without it, work goes on in the next
    /// frame.</param>
    internal IEnumerator<Wait> WarmUp(IEnumerable<Model> models, App app, Action? dayIsReady, Func<double>? rest)
    {
        var simplifying = Task.Run(() => Model.Simplify(models));
        yield return Wait.Until(() => simplifying.IsCompleted && look.Camera.View != null);

        // Sparks, halos and other special materials aren't in the world yet, so they are drawn on a small pane.
        var pane = new MeshBuilder("Pane");
        pane.Face(Vector3.Zero, Vector3.UnitY, Vector3.One, Vector3.UnitX);
        var anything = pane.Build();
        var nothing = new Picture(2, 2, new byte[16]);
        Material[] special =
        [
            Material.Soft, Material.Spark, Material.Cutout with { Picture = nothing },
            .. look.Surfaces.Keys.Select(name => new Material(name) { Picture = nothing }),
        ];
        (Mesh Mesh, Material[] Materials, bool HasBones)[] rare = [.. special.Select(material => (anything, new[] { material }, false))];
        (Mesh Mesh, Material[] Materials, bool HasBones)[] usual =
        [
            .. look.Meshes.Select(view => (view.Mesh, view.Materials, Batches.HasBones(view))),
            .. models.SelectMany(model => model.Meshes).Select(part => (part.Mesh!, part.Materials, part.Mesh!.BoneWeights.Length > 0)),
        ];
        var (sky, bloom) = (look.Sky, look.Bloom);
        (look.Sky, look.Bloom) = (sky with { Stars = 1 }, 1);
        DrawWorld(app.Size, app.Real.Now, target: 0);
        (look.Sky, look.Bloom) = (sky, bloom);
        yield return Wait.Frame;
        DrawWorld(app.Size, app.Real.Now, target: 0);
        yield return Wait.Frame;
        yield return Wait.For(WarmUpAll(usual, lamplit: false));
        finish.Begin(app.Size);
        outlines.WarmUp();
        interfacePass.WarmUp(inWorld: true);
        Begin(app.Size, target: 0);
        interfacePass.WarmUp(inWorld: false);
        dayIsReady?.Invoke();

        yield return Wait.For(WarmUpAll(rare, lamplit: false));
        yield return Wait.For(WarmUpAll([.. usual, .. rare], lamplit: true));
        finish.Begin(app.Size);
        world.WarmUpEvening(Report);

        IEnumerator<Wait> WarmUpAll((Mesh Mesh, Material[] Materials, bool HasBones)[] things, bool lamplit)
        {
            var rested = app.Elapsed;
            foreach (var (mesh, materials, hasBones) in things)
            {
                for (var i = 0; i < mesh.Coarser.Length; i++)
                    batches.Find(mesh.Coarser[i].Mesh, materials, hasBones);
                finish.Begin(app.Size);
                while (world.WarmUp(batches.Find(mesh, materials, hasBones), lamplit, Report))
                {
                    if ((app.Elapsed - rested).TotalMilliseconds < 30)
                        continue;
                    yield return rest?.Invoke() is > 0 and var seconds ? Wait.Seconds(seconds) : Wait.Frame;
                    rested = app.Elapsed;
                    finish.Begin(app.Size);
                }
            }
        }
    }

    internal void ForgetUnseenPictures() => interfacePass.ForgetUnseenPictures();

    /// <summary>Draws the frame once more, always with smooth edges, and returns it as a picture.</summary>
    internal Picture Picture(Vector2 size, double now)
    {
        var (width, height) = ((int)size.X, (int)size.Y);
        var framebuffer = gl.GenFramebuffer();
        var colour = gl.GenRenderbuffer();
        var depth = gl.GenRenderbuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, colour);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Rgba8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            RenderbufferTarget.Renderbuffer, colour);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment,
            RenderbufferTarget.Renderbuffer, depth);
        shadows.Hurry();
        interfacePass.Hurry();
        var smoothsEdges = look.SmoothsEdges;
        look.SmoothsEdges = true;
        Draw(size, now, framebuffer);
        look.SmoothsEdges = smoothsEdges;

        var rows = new byte[width * height * 4];
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        fixed (byte* first = rows)
            gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        gl.DeleteFramebuffer(framebuffer);
        gl.DeleteRenderbuffer(colour);
        gl.DeleteRenderbuffer(depth);

        // OpenGL returns the bottom row first.
        var pixels = new byte[rows.Length];
        for (var y = 0; y < height; y++)
            rows.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        return new(width, height, pixels);
    }

    public void Dispose()
    {
        gl.DeleteBuffer(frameBuffer);
        timer.Dispose();
        interfacePass.Dispose();
        outlines.Dispose();
        finish.Dispose();
        world.Dispose();
        shadows.Dispose();
        batches.Dispose();
        pipelines.Dispose();
        pictures.Dispose();
        gl.Dispose();
    }
}

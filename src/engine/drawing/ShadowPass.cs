using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>
/// The sun's view of the world, in two pictures. Things that stand still are drawn into the large one only when something
/// about them changed, a few in each frame, and the old picture serves until the new one is finished. What moves is drawn anew
/// in every frame, into the small one around the player.
/// </summary>
sealed unsafe class ShadowPass : IDisposable
{
    const float StillReach = 52;    // metres from its middle to its edge
    const float StillStep = 10;     // so far the player walks before the picture follows
    const float MovingReach = 20;
    const float Depth = 130;        // a low sun throws long shadows
    const double RestSeconds = 3;   // whoever stands longer than that counts as standing still
    const int TrianglesAFrame = 8_000;

    sealed class Map
    {
        public uint Texture, Framebuffer;
        public int Size;
        public Matrix4x4 ToPicture;
        public Vector3 Middle, ToSun;
        /// <summary>In metres, if it is a large one: shadows need no finer shapes.</summary>
        public float Pixel => 2 * StillReach / Size;
    }

    readonly GL gl;
    readonly Batches batches;
    readonly Shader stiff, bending;
    readonly Map moving;
    readonly List<MeshView> movers = [], waiting = [];
    Map still, next;
    int standing, missing;  // things of the large picture that were seen in this frame; others that belong into it
    int drawn, planned;     // how many things the large picture holds, and how many its follower was meant to
    double drawnAt = double.MinValue;
    bool isDrawing, hurries = true;

    public ShadowPass(GL gl, Batches batches)
    {
        this.gl = gl;
        this.batches = batches;
        stiff = new(gl, ["place", "shadow.vert"], ["shadow.frag"]);
        bending = new(gl, ["place", "shadow.vert"], ["shadow.frag"], ["BONES"]);
        bending.Use().Set("pose", Units.Pose);
        still = Make();
        next = Make();
        moving = Make();
    }

    Map Make()
    {
        var map = new Map { Texture = gl.GenTexture(), Framebuffer = gl.GenFramebuffer() };
        Resize(map, 16);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, map.Framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            TextureTarget.Texture2D, map.Texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        return map;
    }

    void Resize(Map map, int size)
    {
        if (map.Size == size)
            return;
        map.Size = size;
        gl.ActiveTexture(TextureUnit.Texture0 + Units.Still);
        gl.BindTexture(TextureTarget.Texture2D, map.Texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent16, (uint)size, (uint)size, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedShort, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
        // Outside the picture the sun shines.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
    }

    /// <summary>The next large picture is drawn at one go.</summary>
    public void Hurry() => hurries = true;

    /// <summary>Told of everything that throws a shadow, in every frame, seen by the player or not.</summary>
    public void Notice(MeshView view, Drawn drawn, double now)
    {
        if (drawn.Moves != view.Node.Moves)
        {
            // What appears is taken to stay; only what moves afterwards is watched.
            drawn.MovedAt = drawn.Moves < 0 ? now - RestSeconds : now;
            drawn.Moves = view.Node.Moves;
            drawn.IsStill = drawn.WillBeStill = false;
        }
        if (drawn.IsStill)
            standing++;
        else
        {
            movers.Add(view);
            if (view.Bends == null && now - drawn.MovedAt >= RestSeconds && IsNear(view, still.Middle, StillReach))
                missing++;
        }
    }

    static bool IsNear(MeshView view, Vector3 middle, float reach)
    {
        var box = view.Bounds;
        return Vector3.Distance(box.Centre, middle) - box.Size.Length() / 2 < reach;
    }

    public void Draw(Look look, ref FrameData frame, double now)
    {
        var (sky, eye) = (look.Sky, look.Camera.Lens);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1.5f, 3);
        gl.ColorMask(false, false, false, false);
        gl.Enable(EnableCap.DepthClamp);
        DrawStill(look, sky.ShadowFrom, eye.Place, now);
        DrawMoving(look.Quality.ShadowSize, eye);
        gl.Disable(EnableCap.DepthClamp);
        gl.ColorMask(true, true, true, true);
        gl.Disable(EnableCap.PolygonOffsetFill);

        frame.ToShadow = still.ToPicture * Half;
        frame.ShadowEye = Vector4.Transform(eye.Place, frame.ToShadow);
        frame.ShadowSize = new Vector4(StillReach * 2, StillReach * 2, Depth * 2, still.Pixel);
        // Both pictures look the same way, so a scale and a shift lead from one to the other.
        var (large, small) = (still.ToPicture, moving.ToPicture);
        var scale = StillReach / MovingReach;
        var shift = new Vector2(small.M41 - large.M41 * scale, small.M42 - large.M42 * scale);
        frame.ToMoving = new(scale, scale, (1 - scale + shift.X) / 2, (1 - scale + shift.Y) / 2);

        gl.ActiveTexture(TextureUnit.Texture0 + Units.Still);
        gl.BindTexture(TextureTarget.Texture2D, still.Texture);
        gl.ActiveTexture(TextureUnit.Texture0 + Units.Moving);
        gl.BindTexture(TextureTarget.Texture2D, moving.Texture);
        movers.Clear();
        standing = missing = 0;
    }

    static readonly Matrix4x4 Half = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    void DrawStill(Look look, Vector3 toSun, Vector3 eye, double now)
    {
        var turned = Vector3.Dot(toSun, still.ToSun) < 0.9999f;
        var away = Vector3.Distance(eye.Flat(), still.Middle) > StillStep;
        var hasWrongSize = still.Size != look.Quality.StillShadowSize;
        if (!isDrawing && (turned || away || hasWrongSize || standing < drawn || missing > 0 && now - drawnAt > RestSeconds))
            Begin(look, toSun, eye, now);
        if (!isDrawing)
            return;

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, next.Framebuffer);
        gl.Viewport(0, 0, (uint)next.Size, (uint)next.Size);
        var triangles = 0;
        // At first, and when the light jumps, nobody should see the old shadows.
        var atOnce = hurries || look.Sky.ShadowStrength > 0.3f && Vector3.Dot(toSun, still.ToSun) < 0.99f;
        while (waiting.Count > 0 && (atOnce || triangles < TrianglesAFrame))
        {
            var view = waiting[^1];
            waiting.RemoveAt(waiting.Count - 1);
            if (!view.IsLive || !((Drawn)view.drawn!).WillBeStill)
                continue;
            triangles += view.Within(next.Pixel).Triangles;
            batches.Add(view, next.Pixel);
        }
        DrawBatches(next.ToPicture);
        if (waiting.Count > 0)
            return;

        isDrawing = hurries = false;
        (still, next) = (next, still);
        // A thing that left meanwhile is still in the picture: too large a number here has it drawn again.
        drawn = planned;
        for (var i = 0; i < look.Meshes.Count; i++)
        {
            if (look.Meshes[i].drawn is Drawn each)
                each.IsStill = each.WillBeStill;
        }
    }

    void Begin(Look look, Vector3 toSun, Vector3 eye, double now)
    {
        (isDrawing, drawnAt) = (true, now);
        Resize(next, look.Quality.StillShadowSize);
        next.ToSun = toSun;
        next.Middle = eye.Flat();
        next.ToPicture = Towards(toSun, next.Middle, StillReach, next.Size);
        waiting.Clear();
        for (var i = 0; i < look.Meshes.Count; i++)
        {
            var view = look.Meshes[i];
            if (view.drawn is not Drawn each)
                continue;
            each.WillBeStill = view is { CastsShadow: true, Visible: true, Bends: null } && each.Moves == view.Node.Moves
                && now - each.MovedAt >= RestSeconds && IsNear(view, next.Middle, StillReach + 30);
            if (each.WillBeStill)
                waiting.Add(view);
        }
        planned = waiting.Count;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, next.Framebuffer);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    void DrawMoving(int size, Lens eye)
    {
        Resize(moving, size);
        // Mostly before the player, where he looks.
        var middle = (eye.Place + (eye.Turn.Forward() * (MovingReach * 0.7f))).Flat();
        moving.ToPicture = Towards(still.ToSun, middle, MovingReach, size, still.Middle);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, moving.Framebuffer);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        foreach (var view in movers)
        {
            if (IsNear(view, middle, MovingReach))
                batches.Add(view, still.Pixel);
        }
        DrawBatches(moving.ToPicture);
    }

    /// <summary>The middle moves by whole pixels only, or the edges of shadows would crawl.</summary>
    static Matrix4x4 Towards(Vector3 toSun, Vector3 middle, float reach, int size, Vector3? depthFrom = null)
    {
        // Its rows run along x, as most long edges do: their shadows are straight lines, and no stairs of pixels.
        var ahead = Vector3.Normalize(-toSun);
        var up = Vector3.Normalize(Vector3.Cross(ahead, Vector3.UnitX));
        var right = Vector3.Cross(up, ahead);
        var turn = new Matrix4x4(right.X, up.X, ahead.X, 0, right.Y, up.Y, ahead.Y, 0, right.Z, up.Z, ahead.Z, 0, 0, 0, 0, 1);
        var at = Vector3.Transform(middle, turn);
        var pixel = reach * 2 / size;
        at = new(MathF.Round(at.X / pixel) * pixel, MathF.Round(at.Y / pixel) * pixel, Vector3.Transform(depthFrom ?? middle, turn).Z);
        return turn * Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateScale(1 / reach, 1 / reach, 1 / Depth);
    }

    void DrawBatches(Matrix4x4 toPicture)
    {
        batches.Upload();
        foreach (var shader in (ReadOnlySpan<Shader>)[stiff, bending])
        {
            shader.Use().Set("toPicture", toPicture);
            foreach (var batch in batches.InUse)
            {
                if (batch.Bends != (shader == bending) || batch.Mesh.Solid == 0)
                    continue;
                batch.Mesh.Bind(batches.Buffer, batch.First);
                batch.Mesh.Draw(0, batch.Mesh.Solid, batch.Views.Count);
            }
        }
        batches.Clear();
    }

    public void Dispose()
    {
        stiff.Dispose();
        bending.Dispose();
        foreach (var map in (Map[])[still, next, moving])
        {
            gl.DeleteFramebuffer(map.Framebuffer);
            gl.DeleteTexture(map.Texture);
        }
    }
}

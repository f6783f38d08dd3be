using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>
/// Draws two shadow maps, which are the world as seen from the sun. The large one is for things that stand still. When something about
/// them has changed, a new map is drawn, with a few things in each frame, and the old one is used until the new one is finished. The
/// small one is for moving things around the player, and is drawn again in every frame.
/// </summary>
sealed unsafe class ShadowPass : IDisposable
{
    const float StillReach = 52;    // metres from the middle of the large map to its edge
    const float StillStep = 10;     // metres that the player walks before the large map follows
    const float MovingReach = 20;   // metres from the middle of the small map to its edge
    const float Depth = 130;        // metres towards the sun; a low sun casts long shadows
    const double RestSeconds = 3;   // things that have not moved for so long count as standing still
    const int TrianglesAFrame = 8_000; // for the new large map

    sealed class Map
    {
        public uint Texture, Framebuffer;
        public int Size;
        public Matrix4x4 ToPicture;
        public Vector3 Middle, ToSun;
        /// <summary>Size of a pixel in metres. Only right for large maps. Shadows don't need finer shapes than this.</summary>
        public float Pixel => 2 * StillReach / Size;
    }

    readonly GL gl;
    readonly Batches batches;
    readonly Shader rigid, skinned;
    readonly Map moving;
    readonly List<MeshView> movers = [], waiting = [];
    Map still, next;
    int standing, missing;  // in this frame: things that are in the large map, and things that belong there but aren't
    int drawn, planned;     // how many things were meant for the large map, and for the one that will replace it
    double drawnAt = double.MinValue;
    bool isDrawing, hurries = true;

    public ShadowPass(GL gl, Batches batches)
    {
        this.gl = gl;
        this.batches = batches;
        rigid = new(gl, ["place", "shadow.vert"], ["shadow.frag"]);
        skinned = new(gl, ["place", "shadow.vert"], ["shadow.frag"], ["BONES"]);
        skinned.Use().Set("pose", Units.Pose);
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
        // Outside the map, there are no shadows.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
    }

    /// <summary>Draws the next large map in a single frame.</summary>
    public void Hurry() => hurries = true;

    /// <summary>Call this in every frame for everything that casts a shadow, even if the camera doesn't see it.</summary>
    public void Notice(MeshView view, DrawState state, double now)
    {
        if (state.Moves != view.Node.Moves)
        {
            // A new thing counts as standing still at once. Only when it moves later does it have to rest first.
            state.MovedAt = state.Moves < 0 ? now - RestSeconds : now;
            state.Moves = view.Node.Moves;
            state.IsStill = state.WillBeStill = false;
        }
        if (state.IsStill)
            standing++;
        else
        {
            movers.Add(view);
            if (view.FindPose == null && now - state.MovedAt >= RestSeconds && IsNear(view, still.Middle, StillReach))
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
        // Both maps have the same direction, so a scale and an offset convert from one to the other.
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
        // Finish the map at once if the old shadows would look wrong: at the start, and when the light suddenly changes its direction.
        var atOnce = hurries || look.Sky.ShadowStrength > 0.3f && Vector3.Dot(toSun, still.ToSun) < 0.99f;
        while (waiting.Count > 0 && (atOnce || triangles < TrianglesAFrame))
        {
            var view = waiting[^1];
            waiting.RemoveAt(waiting.Count - 1);
            if (!view.IsLive || !((DrawState)view.drawState!).WillBeStill)
                continue;
            triangles += view.Within(next.Pixel).Triangles;
            batches.Add(view, next.Pixel);
        }
        DrawBatches(next.ToPicture);
        if (waiting.Count > 0)
            return;

        isDrawing = hurries = false;
        (still, next) = (next, still);
        // If a thing has disappeared meanwhile, its shadow may still be in the map. `planned` includes that thing, so `standing` will be
        // smaller, and the map is drawn again.
        drawn = planned;
        for (var i = 0; i < look.Meshes.Count; i++)
        {
            if (look.Meshes[i].drawState is DrawState state)
                state.IsStill = state.WillBeStill;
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
            if (view.drawState is not DrawState state)
                continue;
            state.WillBeStill = view is { CastsShadow: true, Visible: true, FindPose: null } && state.Moves == view.Node.Moves
                && now - state.MovedAt >= RestSeconds && IsNear(view, next.Middle, StillReach + 30);
            if (state.WillBeStill)
                waiting.Add(view);
        }
        planned = waiting.Count;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, next.Framebuffer);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    void DrawMoving(int size, Lens eye)
    {
        Resize(moving, size);
        // Most of the small map is in front of the player, where they look.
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

    /// <summary>
    /// The matrix from the world to a shadow map. The map only moves by whole pixels. Otherwise the edges of shadows would flicker.
    /// </summary>
    static Matrix4x4 Towards(Vector3 toSun, Vector3 middle, float reach, int size, Vector3? depthFrom = null)
    {
        // The rows of pixels run along x, like most long edges in the world. So the shadows of these edges are straight, without steps.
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
        foreach (var shader in (ReadOnlySpan<Shader>)[rigid, skinned])
        {
            shader.Use().Set("toPicture", toPicture);
            foreach (var batch in batches.InUse)
            {
                if (batch.HasBones != (shader == skinned) || batch.Mesh.ShadowIndices == 0)
                    continue;
                batch.Mesh.Bind(batches.Buffer, batch.First);
                batch.Mesh.Draw(0, batch.Mesh.ShadowIndices, batch.Views.Count);
            }
        }
        batches.Clear();
    }

    public void Dispose()
    {
        rigid.Dispose();
        skinned.Dispose();
        foreach (var map in (Map[])[still, next, moving])
        {
            gl.DeleteFramebuffer(map.Framebuffer);
            gl.DeleteTexture(map.Texture);
        }
    }
}

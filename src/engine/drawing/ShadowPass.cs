using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>
/// Draws the shadow map, which is the world as seen from the sun. Things that stand still have a map of their own. When one of them has
/// changed, a new map is drawn, with a few things in each frame, and the old one is used until the new one is finished. In every frame,
/// the moving things around the player are drawn into a copy of the map of still things. So each pixel only has to look into one map.
/// </summary>
sealed unsafe class ShadowPass : IDisposable
{
    const float Reach = 52;         // metres from the middle of the map to its edge
    const float Step = 10;          // metres that the player walks before the map follows
    const float MovingReach = 20;   // metres from the middle of the area with moving things to its edge
    const float Highest = 12;       // metres; even at the edge of the map, walls have shadows up to this height
    const float Depth = 130;        // metres towards the sun; a low sun casts long shadows
    const double RestSeconds = 3;   // things that have not moved for so long count as standing still
    const int TrianglesAFrame = 8_000; // for the new map

    sealed class Map
    {
        public uint Texture, Framebuffer;
        public int Size;
        public Matrix4x4 ToPicture;
        public Vector3 Middle, ToSun;
        /// <summary>Size of a pixel in metres. It is larger if the sun is low. Shadows don't need finer shapes than this.</summary>
        public float Pixel => 2 * Reach / Size;
    }

    readonly GL gl;
    readonly Batches batches;
    readonly Shader rigid, skinned;
    readonly Map all;       // the copy: still things and moving ones
    readonly List<MeshView> movers = [], waiting = [];
    Map still, next;
    (int X, int Y, int Size) changed; // the part of `all` that isn't the same as `still`, in pixels
    int standing, missing;  // in this frame: things that are in the map of still things, and things that belong there but aren't
    int drawn, planned;     // how many things were meant for the map of still things, and for the next one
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
        all = Make();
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
        gl.ActiveTexture(TextureUnit.Texture0 + Units.Shadows);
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

    /// <summary>Draws the next map of still things in a single frame.</summary>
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
            if (view.FindPose == null && now - state.MovedAt >= RestSeconds && IsNear(view, still.Middle, Reach))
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
        DrawMoving(eye);
        gl.Disable(EnableCap.DepthClamp);
        gl.ColorMask(true, true, true, true);
        gl.Disable(EnableCap.PolygonOffsetFill);

        frame.ToShadow = still.ToPicture * Half;
        frame.ShadowPixel.X = still.Pixel;

        gl.ActiveTexture(TextureUnit.Texture0 + Units.Shadows);
        gl.BindTexture(TextureTarget.Texture2D, all.Texture);
        movers.Clear();
        standing = missing = 0;
    }

    static readonly Matrix4x4 Half = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    void DrawStill(Look look, Vector3 toSun, Vector3 eye, double now)
    {
        var turned = Vector3.Dot(toSun, still.ToSun) < 0.9999f;
        var away = Vector3.Distance(eye.Flat(), still.Middle) > Step;
        var hasWrongSize = still.Size != look.Quality.ShadowSize;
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
        Resize(all, still.Size);
        changed = (0, 0, all.Size);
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
        Resize(next, look.Quality.ShadowSize);
        next.ToSun = toSun;
        next.Middle = eye.Flat();
        next.ToPicture = Towards(toSun, next.Middle, next.Size);
        waiting.Clear();
        for (var i = 0; i < look.Meshes.Count; i++)
        {
            var view = look.Meshes[i];
            if (view.drawState is not DrawState state)
                continue;
            state.WillBeStill = view is { CastsShadow: true, Visible: true, FindPose: null } && state.Moves == view.Node.Moves
                && now - state.MovedAt >= RestSeconds && IsNear(view, next.Middle, Reach + 30);
            if (state.WillBeStill)
                waiting.Add(view);
        }
        planned = waiting.Count;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, next.Framebuffer);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    void DrawMoving(Lens eye)
    {
        // Remove the moving things of the last frame.
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, still.Framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, all.Framebuffer);
        var (x, y, size) = changed;
        gl.BlitFramebuffer(x, y, x + size, y + size, x, y, x + size, y + size,
            ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);

        // Most of the area is in front of the player, where they look.
        var middle = (eye.Place + (eye.Turn.Forward() * (MovingReach * 0.7f))).Flat();
        var corner = (Vector3.Transform(middle, still.ToPicture) * Reach + new Vector3(Reach - MovingReach)) / still.Pixel;
        changed = ((int)corner.X, (int)corner.Y, (int)(MovingReach * 2 / still.Pixel));
        gl.Viewport(0, 0, (uint)all.Size, (uint)all.Size);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(changed.X, changed.Y, (uint)changed.Size, (uint)changed.Size);
        foreach (var view in movers)
        {
            if (IsNear(view, middle, MovingReach))
                batches.Add(view, still.Pixel);
        }
        DrawBatches(still.ToPicture);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>
    /// The matrix from the world to a shadow map. The map only moves by whole pixels. Otherwise the edges of shadows would flicker.
    /// </summary>
    static Matrix4x4 Towards(Vector3 toSun, Vector3 middle, int size)
    {
        // On the ground, the pixels form a grid along x and z, like most long edges in the world. So the shadows of these edges are
        // straight, without steps.
        var slant = new Vector2(toSun.X, toSun.Z) / toSun.Y; // what a metre of height adds to the place in the map
        var turn = new Matrix4x4(1, 0, -toSun.X, 0, -slant.X, -slant.Y, -toSun.Y, 0, 0, 1, -toSun.Z, 0, 0, 0, 0, 1);
        // If the sun is low, the top of a wall is far away from its foot in the map. So the map has to reach further then.
        var reach = new Vector2(Reach) + Vector2.Abs(slant) * Highest;
        var pixel = reach * 2 / size;
        var at = Vector3.Transform(middle, turn);
        at = new(MathF.Round(at.X / pixel.X) * pixel.X, MathF.Round(at.Y / pixel.Y) * pixel.Y, at.Z);
        return turn * Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateScale(1 / reach.X, 1 / reach.Y, 1 / Depth);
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
        foreach (var map in (Map[])[still, next, all])
        {
            gl.DeleteFramebuffer(map.Framebuffer);
            gl.DeleteTexture(map.Texture);
        }
    }
}

using System.Numerics;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Draws the world: first solid things from near to far, then the sky, then see-through things from far to near.</summary>
sealed class WorldPass : IDisposable
{
    const float LeastSize = 0.0035f;    // of half the picture's height; smaller things can't be made out and aren't drawn
    const float PatchReach = 25;        // metres; further away, nobody notices the soft dark patches under things
    // Seen from outside, the goods in a shop disappear between 22 and 46 m, the smallest first. The shelves can still be seen from across
    // the street.
    const float RoomReach = 22, RoomFades = 24, LeastInRoom = 0.045f;
    const float CrowdingFrom = 16;      // metres; nearer things are simplified less in a crowded picture
    const float CrowdingStep = 1.3f;
    const float MostCrowding = 4.5f;    // with more, buildings would lose their ledges and frames
    const float CrowdingStays = 12;     // metres of walking
    const int FirstFlush = 3000;        // triangles
    const float HandsReach = 2;         // metres from the eye; everything that the player holds is nearer
    const float HandsDepth = 0.45f;     // held things are drawn in front of this depth, and walls never come so near to the eye

    readonly record struct Piece(int Order, float Distance, Batch Batch, int Part, int Thing) : IComparable<Piece>
    {
        public int CompareTo(Piece other) => Order != other.Order ? Order.CompareTo(other.Order) : other.Distance.CompareTo(Distance);
    }

    readonly GL gl;
    readonly Look look;
    readonly Pipelines pipelines;
    readonly Batches batches;
    readonly GpuPictures pictures;
    readonly ShadowPass shadows;
    readonly Shader daySky, eveningSky;
    readonly uint empty;
    readonly LampLight lamps = new();
    readonly List<Piece> through = [];
    readonly List<Room> otherRooms = []; // all but the room that the camera is in
    readonly List<Room> closedRooms = []; // those that the camera can't see into
    readonly HashSet<(Pipeline, bool HasBones, bool IsVast, bool NeedsPixels, bool IsLamplit, bool IsIndoors)> warmedUp = [];
    MeshView[] seen = new MeshView[1024];
    float[] distances = new float[1024];
    int count, sinceFlush, nextFlush = FirstFlush;
    Vector3 eye, crowdedAt;
    Quality? crowdedFor;
    float errorPerMetre, crowding, crowdingHere, crowdingBefore;

    public WorldPass(GL gl, Look look, Pipelines pipelines, Batches batches, GpuPictures pictures, ShadowPass shadows)
    {
        this.gl = gl;
        this.look = look;
        this.pipelines = pipelines;
        this.batches = batches;
        this.pictures = pictures;
        this.shadows = shadows;
        daySky = new(gl, ["frame", "sky.vert"], ["frame", "sky.frag"]);
        eveningSky = new(gl, ["frame", "sky.vert"], ["frame", "sky.frag"], ["EVENING"]);
        empty = gl.GenVertexArray();
    }

    /// <summary>Finds everything that is in the picture, and reports everything that casts a shadow to the shadow pass.</summary>
    public void Gather(Lens lens, in Frustum frustum, double now)
    {
        (count, eye) = (0, lens.Place);
        otherRooms.Clear();
        closedRooms.Clear();
        for (var i = 0; i < look.Rooms.Count; i++)
        {
            if (!look.Rooms[i].Space.Contains(eye))
                otherRooms.Add(look.Rooms[i]);
            if (!look.Rooms[i].CanBeSeenFrom(eye))
                closedRooms.Add(look.Rooms[i]);
        }
        var narrow = MathF.Tan(lens.Angle / 2 * Geometry.Degrees) * LeastSize;
        var hands = look.InHands.Alive();
        var ownEye = hands?.Parent!.WorldPosition ?? default;
        var isOwnView = Vector3.Distance(ownEye, eye) < 0.1f;
        for (var i = 0; i < look.Meshes.Count; i++)
        {
            var view = look.Meshes[i];
            var state = (DrawState)(view.drawState ??= new DrawState()); // only allocates in the thing's first frame
            if (!view.Visible)
                continue;
            var box = view.Bounds;
            state.IsHeld = hands != null && Vector3.Distance(box.Centre, ownEye) < HandsReach && view.Node.IsPartOf(hands);
            if (state.IsHeld && !isOwnView)
                continue;
            var size = box.Size.Length();
            // The box of a figure reaches through the floor, so only its centre tells whether the figure is in a room.
            var core = view.FindPose == null ? box : Box.Around(box.Centre, default);
            // The shadows of small things and of things in rooms aren't worth their cost.
            if (view.CastsShadow && size > 0.5f && !IsIn(look.Rooms, core))
                shadows.Notice(view, batches.Of(view), now);
            if (!frustum.Overlaps(box))
                continue;
            var distance = Vector3.Distance(box.Centre, lens.Place);
            if (size < distance * narrow || IsPatch(view) && distance - size / 2 > PatchReach
                || size < distance * LeastInRoom * MathF.Min((distance - RoomReach) / RoomFades, 1) && IsIn(otherRooms, core)
                || IsIn(closedRooms, core))
                continue;
            if (count == seen.Length)
            {
                Array.Resize(ref seen, count * 2);
                Array.Resize(ref distances, count * 2);
            }
            FindRoom(box, batches.Of(view));
            // Large things count as further away. Floors, walls and hills are mostly behind the others, and are best drawn after them.
            distances[count] = distance + size / 2;
            seen[count++] = view;
        }
        Array.Sort(distances, seen, 0, count);

        errorPerMetre = look.ErrorPerMetre;
        SimplifyIfCrowded();
    }

    /// <summary>
    /// If there are too many triangles in the picture, all shapes become coarser, especially distant ones. They only become finer again
    /// after the player has walked some metres. Otherwise the whole town would change its shape whenever the player looks around.
    /// </summary>
    void SimplifyIfCrowded()
    {
        if (look.Quality != crowdedFor)
            (crowdedFor, crowdedAt, crowdingHere, crowdingBefore) = (look.Quality, eye, 1, 1);
        if (Vector3.Distance(eye, crowdedAt) > CrowdingStays)
            (crowdedAt, crowdingHere, crowdingBefore) = (eye, 1, crowdingHere);
        for (crowding = crowdingHere; crowding < MostCrowding && Triangles() > look.Quality.Triangles;)
            crowding *= CrowdingStep;
        crowdingHere = crowding;
        crowding = MathF.Max(crowding, crowdingBefore);
    }

    static bool IsPatch(MeshView view) => view.Materials is [var only] && only == Material.Shadow;

    float ErrorOf(MeshView view)
    {
        // With fewer points, the soft edge of a patch would turn into wedges.
        if (IsPatch(view))
            return 0;
        var box = view.Bounds;
        var distance = Vector3.Distance(Vector3.Clamp(eye, box.Least, box.Most), eye);
        return distance * errorPerMetre * Geometry.Lerp(1, crowding, MathF.Min(distance / CrowdingFrom, 1));
    }

    int Triangles()
    {
        var sum = 0;
        foreach (var view in seen.AsSpan(0, count))
            sum += view.Within(ErrorOf(view)).Triangles;
        return sum;
    }

    /// <summary>
    /// Finds out how far a thing is in a room. People in a doorway are half inside. Large walls and floors belong to both sides, and so do
    /// houses around a room. For them, this is decided per pixel.
    /// </summary>
    void FindRoom(in Box box, DrawState state)
    {
        state.Indoors = 0;
        state.Shell = Box.Empty;
        state.Light = null;
        for (var i = 0; i < look.Rooms.Count; i++)
        {
            var space = look.Rooms[i].Space;
            if (!space.Overlaps(box))
                continue;
            var all = box.Grown(0.01f);
            var common = Vector3.Min(all.Most, space.Most) - Vector3.Max(all.Least, space.Least);
            var share = common.X * common.Y * common.Z / (all.Size.X * all.Size.Y * all.Size.Z);
            if (share <= state.Indoors)
                continue;
            state.Indoors = share;
            state.Shell = space;
            state.Light = look.Rooms[i].Light;
        }
        var house = box.Grown(0.1f);
        var isAround = state.Indoors > 0 && house.Contains(state.Shell.Least) && house.Contains(state.Shell.Most);
        if ((isAround || state.Batch.Mesh.IsWide) && state.Indoors < 0.98f)
            state.Indoors = 0;
        else
            state.Shell = Box.Empty;
    }

    static bool IsIn(IReadOnlyList<Room> rooms, in Box box)
    {
        for (var i = 0; i < rooms.Count; i++)
        {
            var space = rooms[i].Space;
            if (space.Contains(box.Least) && space.Contains(box.Most))
                return true;
        }
        return false;
    }

    public void Draw(Matrix4x4 toClip, in Frustum frustum, RenderReport report)
    {
        for (var i = 0; i < count; i++)
            batches.Add(seen[i], ErrorOf(seen[i]));
        batches.Upload();

        lamps.Collect(look, frustum);
        foreach (var batch in batches.InUse)
            batch.IsLamplit = !batch.IsIndoors && lamps.Reaches(batch);

        Sort();
        (sinceFlush, nextFlush) = (0, FirstFlush);
        DrawWhole(Blending.Solid, report);
        DrawSky(look.Sky.Afterglow + look.Sky.Stars > 0 ? eveningSky : daySky, toClip, report);
        Blend(Blending.Patch);
        DrawWhole(Blending.Patch, report);
        Blend(Blending.Through);
        DrawThrough(report);
        Blend(Blending.Solid);
        batches.Clear();
        Array.Clear(seen, 0, count);
    }

    void Blend(Blending blending)
    {
        gl.DepthMask(blending == Blending.Solid);
        if (blending == Blending.Solid)
        {
            gl.Disable(EnableCap.Blend);
            return;
        }
        gl.Enable(EnableCap.Blend);
        if (blending == Blending.Patch)
            gl.BlendFunc(BlendingFactor.Zero, BlendingFactor.SrcColor);
        else
            gl.BlendFunc(BlendingFactor.One, BlendingFactor.Src1Color);
    }

    /// <summary>
    /// Draws one part of a batch with a shader that has not been used yet, because drivers only finish a shader at its first use. Returns
    /// false if there is none left.
    /// </summary>
    /// <param name="lamplit">True for the shaders under lamps, false for those in the sun and in rooms.</param>
    public bool WarmUp(Batch batch, bool lamplit, RenderReport report)
    {
        for (var part = 0; part < batch.Pipelines.Length; part++)
        {
            foreach (var hasShell in (ReadOnlySpan<bool>)[batch.Mesh.IsWide, false])
            {
                foreach (var isIndoors in (ReadOnlySpan<bool>)[false, !lamplit])
                {
                    batch.Shell = hasShell ? Box.Around(default, Vector3.One) : Box.Empty;
                    (batch.IsLamplit, batch.IsIndoors) = (lamplit, isIndoors);
                    if (!warmedUp.Add((batch.Pipelines[part], batch.HasBones, batch.Mesh.IsVast, NeedsPixels(batch), lamplit, isIndoors)))
                        continue;
                    Blend(batch.Pipelines[part].Blending);
                    batch.Mesh.Bind(batches.Buffer, 0);
                    Draw(batch, part, 1, report);
                    Blend(Blending.Solid);
                    return true;
                }
            }
        }
        return false;
    }

    public void WarmUpEvening(RenderReport report) => DrawSky(eveningSky, Matrix4x4.Identity, report);

    void Sort()
    {
        through.Clear();
        foreach (var batch in batches.InUse)
        {
            for (var part = 0; part < batch.Pipelines.Length; part++)
            {
                if (batch.Pipelines[part].Blending != Blending.Through)
                    continue;
                for (var i = 0; i < batch.Views.Count; i++)
                {
                    var distance = Vector3.Distance(batch.Views[i].Bounds.Centre, look.Camera.Place);
                    through.Add(new(batch.Materials[part].Order, distance, batch, part, i));
                }
            }
        }
        through.Sort();
    }

    /// <summary>Draws all things of a batch with one call for each material.</summary>
    void DrawWhole(Blending blending, RenderReport report)
    {
        foreach (var batch in batches.InUse)
        {
            var bound = false;
            for (var part = 0; part < batch.Pipelines.Length; part++)
            {
                if (batch.Pipelines[part].Blending != blending || part == batch.PlainAndGlow.Glowing && DrawsGlowWithPlain(batch))
                    continue;
                if (!bound)
                    batch.Mesh.Bind(batches.Buffer, batch.First);
                bound = true;
                Draw(batch, part, batch.Views.Count, report);
            }
        }
    }

    /// <summary>
    /// Draws see-through things one after the other. Equal ones that follow each other, such as the halos along a street, share
    /// one draw call.
    /// </summary>
    void DrawThrough(RenderReport report)
    {
        for (int i = 0, things; i < through.Count; i += things)
        {
            var (first, batch) = (through[i], through[i].Batch);
            things = 1;
            while (i + things < through.Count && through[i + things] is var next
                && next.Batch == batch && next.Part == first.Part && next.Thing == first.Thing + things)
                things++;
            batch.Mesh.Bind(batches.Buffer, batch.First + first.Thing);
            Draw(batch, first.Part, things, report);
        }
    }

    void Draw(Batch batch, int part, int things, RenderReport report)
    {
        var (pipeline, material, piece) = (batch.Pipelines[part], batch.Materials[part], batch.Mesh.Parts[part]);
        if (piece.Count == 0)
            return;
        var (shell, indices) = (batch.Shell, piece.Count);
        if (part == batch.PlainAndGlow.Plain && DrawsGlowWithPlain(batch))
            indices += batch.Mesh.Parts[batch.PlainAndGlow.Glowing].Count;
        if (material.Shader == "Solid" && pipeline.Surface == null && NeedsPixels(batch))
            pipeline = pipelines.Fine;
        var shader = pipeline.Shader(batch).Use();
        if (batch.Light != null)
            shader.Set(batch.Light);
        if (batch.IsLamplit && pipeline.IsLit)
            lamps.Light(shader, batch, pipeline.Surface == null ? LampLight.Most : look.Quality.Lamps);
        else if (pipeline.IsForAllLights)
            shader.Set("lampCount", 0);
        if (pipeline.IsForAllLights)
            shader.Set("outdoors", batch.IsIndoors ? 0f : 1f);
        shader.Set("materialColour", batch.Colours[part]);
        if (material.Picture != null)
            pictures.Bind(material.Picture, Units.Picture, smooth: look.Quality.SmoothCutouts || material.Shader != "Cutout");
        if (pipeline.Surface is { } surface)
        {
            shader.Set("roomLeast", shell.Least);
            shader.Set("roomMost", shell.Most);
            foreach (var name in surface.Numbers)
                shader.Set(name, material.Numbers.TryGetValue(name, out var own) ? own : look.Numbers.GetValueOrDefault(name));
        }
        if (batch.IsHeld)
            gl.DepthRange(0f, HandsDepth);
        batch.Mesh.Draw(piece.From, indices, things);
        if (batch.IsHeld)
            gl.DepthRange(0f, 1f);
        report.Count(indices / 3 * things);
        FlushSometimes(indices / 3 * things);
    }

    /// <summary>
    /// True if the glowing part of a mesh is drawn together with its plain part. Not in rooms, where the final colour is calculated per
    /// vertex. Glowing gradients would look duller that way.
    /// </summary>
    bool DrawsGlowWithPlain(Batch batch) => !batch.IsIndoors && !NeedsPixels(batch);

    /// <summary>True if a lamp shines or a room ends on large faces of the batch. Their light is then calculated per pixel.</summary>
    bool NeedsPixels(Batch batch) => !batch.Shell.IsEmpty || batch.Mesh.IsWide && batch.IsLamplit && look.Quality.FineLamps;

    /// <summary>
    /// Lets the driver begin with the triangles so far. Without a graphics chip, other cores then fill in their pixels, while this core
    /// goes on with the next vertices. Each flush has a small cost, so they become rarer in the course of a frame.
    /// </summary>
    void FlushSometimes(int triangles)
    {
        if ((sinceFlush += triangles) < nextFlush)
            return;
        gl.Flush();
        (sinceFlush, nextFlush) = (0, nextFlush * 2);
    }

    void DrawSky(Shader sky, Matrix4x4 toClip, RenderReport report)
    {
        Matrix4x4.Invert(toClip, out var toWorld);
        sky.Use().Set("toWorld", toWorld);
        sky.Set("sunset", new Vector4(look.Sky.ToSunset, look.Sky.Afterglow));
        sky.Set("moon", new Vector4(Sky.ToMoon, look.Sky.Stars));
        gl.BindVertexArray(empty);
        gl.Disable(EnableCap.CullFace);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Enable(EnableCap.CullFace);
        report.Count(1);
    }

    public void Dispose()
    {
        daySky.Dispose();
        eveningSky.Dispose();
        gl.DeleteVertexArray(empty);
    }
}

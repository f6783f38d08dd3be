using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>All things in the picture with the same mesh and materials. Each material needs only one draw call.</summary>
sealed class Batch(GpuMesh mesh, Material[] materials, Pipeline[] pipelines)
{
    readonly Vector4[] colours = [.. materials.Select(material => material.Colour.Linear())];

    public GpuMesh Mesh => mesh;
    public Material[] Materials => materials;
    public Pipeline[] Pipelines => pipelines;
    /// <summary>The linear colour of each material.</summary>
    public Vector4[] Colours => colours;
    /// <summary>The indices of the plain and the glowing part, if one call can draw both. Otherwise −1.</summary>
    public (int Plain, int Glowing) PlainAndGlow { get; } = FindPlainAndGlow(mesh, materials);
    /// <summary>True if all its parts are see-through.</summary>
    public bool IsSeeThrough { get; } = pipelines.All(pipeline => pipeline.Blending == Blending.Through);
    public readonly List<MeshView> Views = new(4);
    /// <summary>The index of its first thing in the uploaded buffer.</summary>
    public int First;
    public bool HasBones;
    public bool IsHeld;
    public Box Bounds;
    /// <summary>True if all its things are in rooms, where the sun doesn't shine.</summary>
    public bool IsIndoors;
    public bool IsLamplit;
    /// <summary>The room whose walls or floors these things are. Empty for all others.</summary>
    public Box Shell;
    /// <summary>The light of the room that the nearest of its things is in. Things outside rooms don't count.</summary>
    public RoomLight? Light;
    /// <summary>True if the batch was removed. Its things then have to find another one.</summary>
    public bool IsGone;

    static (int, int) FindPlainAndGlow(GpuMesh mesh, Material[] materials)
    {
        var plain = Array.FindIndex(mesh.Parts, part => part is { Material: "Solid", Count: > 0 });
        var glowing = Array.FindIndex(mesh.Parts, part => part.Material == "Glow");
        var areBoth = plain >= 0 && glowing >= 0 && materials[plain] == Material.Solid && materials[glowing] == Material.Glow
            && mesh.Parts[glowing].From == mesh.Parts[plain].From + mesh.Parts[plain].Count;
        return areBoth ? (plain, glowing) : (-1, -1);
    }
}

/// <summary>The renderer's own data about a thing, kept from frame to frame.</summary>
sealed class DrawState
{
    public Batch Batch = null!;
    public Mesh? Mesh;
    public Material[]? Materials;
    public bool HasBones;
    /// <summary>True if the thing is in the player's hands. It is drawn in front of everything else.</summary>
    public bool IsHeld;
    public int Moves = -1;
    public double MovedAt;
    /// <summary>True if the thing is in the shadow map of still things, or will be in the next one.</summary>
    public bool IsStill, WillBeStill;
    /// <summary>1 in a room, 0 outside, and in between in a doorway.</summary>
    public float Indoors;
    /// <summary>The room whose wall or floor this thing is. Empty for all others.</summary>
    public Box Shell;
    public RoomLight? Light;
}

/// <summary>Groups equal things into batches, to save draw calls.</summary>
sealed unsafe class Batches : IDisposable
{
    readonly record struct Key(Mesh Mesh, Material[] Materials, bool HasBones, bool IsHeld)
    {
        public bool Equals(Key other) =>
            Mesh == other.Mesh && HasBones == other.HasBones && IsHeld == other.IsHeld && Materials.AsSpan().SequenceEqual(other.Materials);
        public override int GetHashCode() => HashCode.Combine(Mesh, Materials.Length, HasBones);
    }

    const int KeptFrames = 3600;

    readonly GL gl;
    readonly Pipelines pipelines;
    readonly Dictionary<Key, Batch> known = [];
    readonly Dictionary<Mesh, GpuMesh> meshes = [];
    readonly List<Mesh> unused = [];
    readonly List<Batch> inUse = [];
    readonly uint array, buffer, poseBuffer, poseTexture;
    Thing[] things = new Thing[1024];
    Vector4[] pose = new Vector4[1024];
    int count, bones;
    long frame;

    public Batches(GL gl, Pipelines pipelines)
    {
        this.gl = gl;
        this.pipelines = pipelines;
        array = GpuMesh.SharedArray(gl);
        buffer = gl.GenBuffer();
        poseBuffer = gl.GenBuffer();
        poseTexture = gl.GenTexture();
    }

    public uint Buffer => buffer;
    /// <summary>The batches of this frame, in the order in which their first things were added.</summary>
    public List<Batch> InUse => inUse;

    public DrawState Of(MeshView view)
    {
        var state = (DrawState)(view.drawState ??= new DrawState());
        var hasBones = HasBones(view);
        if (state.Mesh != view.Mesh || state.Materials != view.Materials || state.HasBones != hasBones || state.Batch.IsGone
            || state.Batch.IsHeld != state.IsHeld)
        {
            state.Mesh = view.Mesh;
            state.Materials = view.Materials;
            state.HasBones = hasBones;
            state.Batch = Find(view.Mesh, view.Materials, hasBones, state.IsHeld);
        }
        return state;
    }

    public static bool HasBones(MeshView view) => view.FindPose != null && view.Mesh.BoneWeights.Length > 0;

    public Batch Find(Mesh shape, Material[] materials, bool hasBones, bool isHeld = false)
    {
        var key = new Key(shape, materials, hasBones, isHeld);
        if (known.TryGetValue(key, out var batch))
            return batch;
        if (!meshes.TryGetValue(key.Mesh, out var mesh))
            meshes[key.Mesh] = mesh = new(gl, array, key.Mesh);
        var kinds = new Pipeline[key.Mesh.Parts.Length];
        for (var i = 0; i < kinds.Length; i++)
            kinds[i] = pipelines.For(i < key.Materials.Length ? key.Materials[i] : Material.Solid);
        return known[key] = new(mesh, key.Materials, kinds) { HasBones = hasBones, IsHeld = isHeld };
    }

    /// <summary>Adds a thing, with the coarsest mesh whose shape differs by no more than <paramref name="error"/> metres.</summary>
    public void Add(MeshView view, float error = 0)
    {
        var (state, version) = (Of(view), view.Within(error));
        if (version.Triangles == 0)
            return;
        var batch = version == view.Mesh ? state.Batch : Find(version, view.Materials, state.HasBones, state.IsHeld);
        if (batch.Views.Count == 0)
        {
            inUse.Add(batch);
            batch.Bounds = Box.Empty;
            batch.IsIndoors = true;
            batch.Shell = state.Shell;
            batch.Light = null;
        }
        batch.Light ??= state.Light;
        batch.Views.Add(view);
        batch.Bounds = batch.Bounds.With(view.Bounds);
        batch.IsIndoors &= state.Indoors > 0.98f;
    }

    /// <summary>Uploads the data of all things that were added.</summary>
    public void Upload()
    {
        count = bones = 0;
        foreach (var batch in inUse)
        {
            batch.First = count;
            batch.Mesh.LastUse = frame;
            // Things were added from near to far, but see-through ones have to be drawn from far to near.
            if (batch.IsSeeThrough)
                batch.Views.Reverse();
            foreach (var view in batch.Views)
                Write(view, batch.HasBones);
        }
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<Thing>(BufferTargetARB.ArrayBuffer, things.AsSpan(0, count), BufferUsageARB.StreamDraw);
        gl.ActiveTexture(TextureUnit.Texture0 + Units.Pose);
        gl.BindTexture(TextureTarget.TextureBuffer, poseTexture);
        if (bones == 0)
            return;
        gl.BindBuffer(BufferTargetARB.TextureBuffer, poseBuffer);
        gl.BufferData<Vector4>(BufferTargetARB.TextureBuffer, pose.AsSpan(0, bones * 3), BufferUsageARB.StreamDraw);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, poseBuffer);
    }

    void Write(MeshView view, bool hasBones)
    {
        if (count == things.Length)
            Array.Resize(ref things, count * 2);
        ref readonly var world = ref view.Node.World;
        var tint = view.Tint.Linear();
        things[count++] = (hasBones ? new Thing { X = new(bones, 0, 0, 0) } : new(world)) with
        {
            Tint = new(tint.X, tint.Y, tint.Z),
            Amount = view.Amount,
            Indoors = ((DrawState)view.drawState!).Indoors,
        };
        if (!hasBones)
            return;
        foreach (var bone in view.Pose!)
        {
            if ((bones + 1) * 3 > pose.Length)
                Array.Resize(ref pose, pose.Length * 2);
            var thing = new Thing(bone * world);
            (pose[bones * 3], pose[bones * 3 + 1], pose[bones * 3 + 2]) = (thing.X, thing.Y, thing.Z);
            bones++;
        }
    }

    public void Clear()
    {
        foreach (var batch in inUse)
            batch.Views.Clear();
        inUse.Clear();
    }

    /// <summary>Removes all batches. They refer to shaders, so this is necessary before those are compiled again.</summary>
    public void ForgetAll()
    {
        foreach (var batch in known.Values)
            batch.IsGone = true;
        known.Clear();
    }

    /// <summary>Removes meshes that have not been drawn for a while.</summary>
    public void EndFrame()
    {
        if (++frame % 60 != 0)
            return;
        foreach (var (mesh, stored) in meshes)
        {
            if (mesh.IsForgotten || !mesh.IsLasting && frame - stored.LastUse > KeptFrames)
                unused.Add(mesh);
        }
        if (unused.Count > 0)
            Forget();
    }

    void Forget()
    {
        foreach (var (key, batch) in known.Where(pair => unused.Contains(pair.Key.Mesh)).ToArray())
        {
            batch.IsGone = true;
            known.Remove(key);
        }
        foreach (var mesh in unused)
        {
            meshes[mesh].Dispose();
            meshes.Remove(mesh);
        }
        unused.Clear();
    }

    public void Dispose()
    {
        foreach (var mesh in meshes.Values)
            mesh.Dispose();
        gl.DeleteVertexArray(array);
        gl.DeleteBuffer(buffer);
        gl.DeleteBuffer(poseBuffer);
        gl.DeleteTexture(poseTexture);
    }
}

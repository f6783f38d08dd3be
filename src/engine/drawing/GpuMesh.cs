using System.Buffers;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>A mesh in the memory of the graphics chip.</summary>
sealed unsafe class GpuMesh : IDisposable
{
    [StructLayout(LayoutKind.Sequential)]
    struct Vertex
    {
        public Vector3 Point;
        public uint Normal;
        public ulong Colour;
    }

    const int PlainRank = 1;
    /// <summary>
    /// Marks what glows, in the two bits that a packed normal doesn't need. The value is −2, which every version of OpenGL reads as −1.
    /// </summary>
    const uint Glows = 2u << 30;

    readonly GL gl;
    readonly Mesh mesh;
    readonly uint array, vertices, indices, uvs, weights, bones;
    int version;

    /// <summary>
    /// All meshes share this vertex array. When an array has changed a few times, Mesa gives it another layout and builds every shader a
    /// second time. With an array for each mesh, that would happen in the middle of the game.
    /// </summary>
    public static uint SharedArray(GL gl)
    {
        var array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        foreach (var place in (uint[])[0, 1, 2, 3, 4, 5, 6, 10])
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribDivisor(place, place > 2 ? 1u : 0);
        }
        return array;
    }

    public GpuMesh(GL gl, uint array, Mesh mesh)
    {
        this.gl = gl;
        this.array = array;
        this.mesh = mesh;
        version = mesh.Version;
        gl.BindVertexArray(array);
        vertices = gl.GenBuffer();
        Upload();
        if (mesh.UVs.Length > 0)
            uvs = Fill(BufferTargetARB.ArrayBuffer, mesh.UVs);
        if (mesh.BoneWeights.Length > 0)
        {
            weights = Fill(BufferTargetARB.ArrayBuffer, mesh.BoneWeights.Select(point => point.Weights).ToArray());
            bones = Fill(BufferTargetARB.ArrayBuffer,
                mesh.BoneWeights.Select(point => (point.Bone0, point.Bone1, point.Bone2, point.Bone3)).ToArray());
        }

        // Parts that cast a shadow come first, so that the shadow pass can draw them all with one call. Plain parts are the last of them,
        // and glowing parts follow, so that one call can draw both.
        var sorted = new List<int>(mesh.Indices.Length);
        Parts = [.. mesh.Parts];
        foreach (var i in Enumerable.Range(0, Parts.Length).OrderBy(i => Rank(mesh.Parts[i])))
        {
            var part = mesh.Parts[i];
            Parts[i] = part with { From = sorted.Count };
            // Draw the last triangles first. Artists add a sign after its wall, so the wall's pixels behind the sign cost nothing.
            for (var at = part.From + part.Count - 3; at >= part.From; at -= 3)
                sorted.AddRange(mesh.Indices.AsSpan(at, 3));
            if (Rank(part) <= PlainRank)
                ShadowIndices = sorted.Count;
        }
        IsWide = HasLargeFaces();
        HasShortIndices = mesh.Points.Length <= ushort.MaxValue;
        indices = HasShortIndices
            ? Fill(BufferTargetARB.ElementArrayBuffer, sorted.Select(index => (ushort)index).ToArray())
            : Fill(BufferTargetARB.ElementArrayBuffer, CollectionsMarshal.AsSpan(sorted));
    }

    static int Rank(MeshPart part) => part.Material switch
    {
        "Solid" => PlainRank,
        "Glow" => PlainRank + 1,
        "Glass" or "Shadow" => PlainRank + 2,
        _ => 0,
    };

    bool HasShortIndices { get; }
    /// <summary>The parts in the mesh's own order. Their From refers to the sorted indices.</summary>
    public MeshPart[] Parts { get; }
    /// <summary>How many of the sorted indices belong to parts that cast a shadow. They come first.</summary>
    public int ShadowIndices { get; }
    /// <summary>
    /// True if some faces are so large that the light changes between their corners. Examples are a forecourt with a lamp above it, and a
    /// wall that runs from one room into the next.
    /// </summary>
    public bool IsWide { get; }
    /// <summary>True if the mesh is wide, and larger than any car.</summary>
    public bool IsVast => IsWide && mesh.Bounds.Size.Length() > 12;
    public long LastUse { get; set; }

    uint Fill<T>(BufferTargetARB target, ReadOnlySpan<T> data) where T : unmanaged
    {
        var buffer = gl.GenBuffer();
        gl.BindBuffer(target, buffer);
        gl.BufferData(target, data, BufferUsageARB.StaticDraw);
        return buffer;
    }
    uint Fill<T>(BufferTargetARB target, T[] data) where T : unmanaged => Fill<T>(target, data.AsSpan());

    void Upload()
    {
        var room = ArrayPool<Vertex>.Shared.Rent(mesh.Points.Length);
        var data = room.AsSpan(0, mesh.Points.Length);
        for (var i = 0; i < data.Length; i++)
            data[i] = new() { Point = mesh.Points[i], Normal = Pack(mesh.Normals[i]), Colour = Pack(mesh.Colours[i]) };
        foreach (var part in mesh.Parts)
        {
            // Meshes that only glow aren't marked, because they may be switched off by giving them another material.
            var glows = part.Material == "Glow" && mesh.Parts.Length > 1;
            foreach (var index in mesh.Indices.AsSpan(part.From, glows ? part.Count : 0))
                data[index].Normal |= Glows;
        }
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, data, BufferUsageARB.StaticDraw);
        ArrayPool<Vertex>.Shared.Return(room);
    }

    bool HasLargeFaces()
    {
        const float large = 3, narrow = 0.8f; // metres; narrow boards and trims don't count, however long they are
        if (mesh.BoneWeights.Length > 0 || mesh.Bounds.Size.Length() < large)
            return false;
        var (points, all) = (mesh.Points, mesh.Indices);
        for (var i = 0; i < all.Length; i += 3)
        {
            var (a, b, c) = (points[all[i]], points[all[i + 1]], points[all[i + 2]]);
            var longest = Math.Max(Vector3.Distance(a, b), Math.Max(Vector3.Distance(b, c), Vector3.Distance(c, a)));
            if (longest > large && Vector3.Cross(b - a, c - a).Length() > longest * narrow)
                return true;
        }
        return false;
    }

    static uint Pack(Vector3 normal)
    {
        static uint Ten(float value) => (uint)(int)MathF.Round(Math.Clamp(value, -1, 1) * 511) & 1023;
        return Ten(normal.X) | Ten(normal.Y) << 10 | Ten(normal.Z) << 20;
    }

    static ulong Pack(Vector4 colour)
    {
        static ulong Short(float value) => (ulong)(Math.Clamp(value, 0, 1) * 65535 + 0.5f);
        return Short(colour.X) | Short(colour.Y) << 16 | Short(colour.Z) << 32 | Short(colour.W) << 48;
    }

    /// <summary>Prepares the mesh for the next draw calls.</summary>
    /// <param name="things">The buffer with the data of all things.</param>
    /// <param name="first">The index of the first thing to draw.</param>
    public void Bind(uint things, int first)
    {
        gl.BindVertexArray(array);
        if (version != mesh.Version)
        {
            version = mesh.Version;
            Upload();
        }
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, (uint)sizeof(Vertex), (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Int2101010Rev, true, (uint)sizeof(Vertex), (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedShort, true, (uint)sizeof(Vertex), (void*)16);
        if (Use(7, uvs))
            gl.VertexAttribPointer(7, 2, VertexAttribPointerType.Float, false, 8, (void*)0);
        if (Use(8, bones))
            gl.VertexAttribIPointer(8, 4, VertexAttribIType.UnsignedByte, 4, (void*)0);
        if (Use(9, weights))
            gl.VertexAttribPointer(9, 4, VertexAttribPointerType.Float, false, 16, (void*)0);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, things);
        var at = (byte*)(first * sizeof(Thing));
        for (var i = 0u; i < 3; i++)
            gl.VertexAttribPointer(3 + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Thing), at + i * 16);
        gl.VertexAttribPointer(6, 3, VertexAttribPointerType.Float, false, (uint)sizeof(Thing), at + 48);
        gl.VertexAttribPointer(10, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Thing), at + 60);
    }

    /// <summary>Returns false if the mesh has no such buffer.</summary>
    bool Use(uint place, uint buffer)
    {
        if (buffer == 0)
        {
            gl.DisableVertexAttribArray(place);
            return false;
        }
        gl.EnableVertexAttribArray(place);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        return true;
    }

    public void Draw(int from, int count, int things) =>
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count,
            HasShortIndices ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt,
            (void*)(from * (HasShortIndices ? 2 : 4)), (uint)things);

    public void Dispose()
    {
        gl.DeleteBuffer(vertices);
        gl.DeleteBuffer(indices);
        gl.DeleteBuffer(uvs);
        gl.DeleteBuffer(weights);
        gl.DeleteBuffer(bones);
    }
}

/// <summary>The data that differs between things with the same mesh: place, tint, amount, and how far they are indoors.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Thing
{
    public Vector4 X, Y, Z;
    public Vector3 Tint;
    public float Amount, Indoors;

    public Thing(in Matrix4x4 m)
    {
        X = new(m.M11, m.M21, m.M31, m.M41);
        Y = new(m.M12, m.M22, m.M32, m.M42);
        Z = new(m.M13, m.M23, m.M33, m.M43);
    }
}

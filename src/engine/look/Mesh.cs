using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Triangles that share one material. From and Count refer to <see cref="Mesh.Indices"/>.</summary>
public readonly record struct MeshPart(string Material, int From, int Count);

/// <summary>The bones that move a point, and how strongly each does.</summary>
public readonly record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights);

/// <summary>The shape of a thing, made of triangles. Seen from outside, their corners run clockwise.</summary>
public sealed class Mesh(string name, Vector3[] points, Vector3[] normals, Vector4[] colours, int[] indices, MeshPart[] parts)
{
    /// <summary>For each coarser version, the metres by which its shape may differ.</summary>
    static readonly float[] errors = [0.008f, 0.02f, 0.05f, 0.12f, 0.3f, 0.75f];

    (float Error, Mesh Mesh)[]? coarser;

    public string Name => name;
    public Vector3[] Points => points;
    public Vector3[] Normals => normals;
    /// <summary>Linear colours. Alpha is not opacity. It says how open the point is to the sky, from 0 (buried) to 1.</summary>
    public Vector4[] Colours => colours;
    /// <summary>Three indices into Points for each triangle.</summary>
    public int[] Indices => indices;
    public MeshPart[] Parts => parts;

    /// <summary>Each point's place on the material's picture, from 0 to 1. Empty if there is no picture.</summary>
    public Vector2[] UVs { get; init; } = [];
    /// <summary>The bones that move each point of a figure. Empty for rigid things.</summary>
    public BoneWeights[] BoneWeights { get; init; } = [];

    public Box Bounds { get; private set; } = Around(points);
    public int Triangles => indices.Length / 3;

    /// <summary>
    /// True if the mesh never changes, like those of models. It then stays on the graphics chip, and coarser versions replace it at a
    /// distance.
    /// </summary>
    public bool IsLasting { get; init; }
    /// <summary>True if the model was removed from memory. The mesh then also leaves the graphics chip.</summary>
    internal bool IsForgotten { get; private set; }

    internal void Forget()
    {
        IsForgotten = true;
        foreach (var (_, mesh) in coarser ?? [])
            mesh.IsForgotten = true;
    }

    /// <summary>Simpler versions, from fine to coarse. They are made at the first call, which can come from any thread.</summary>
    public ReadOnlySpan<(float Error, Mesh Mesh)> Coarser => coarser ?? (IsLasting ? SimplifyOnce() : []);

    /// <summary>The coarsest version whose shape differs by no more than this many metres.</summary>
    public Mesh Within(float error)
    {
        var found = this;
        foreach (var version in Coarser)
        {
            if (version.Error <= error)
                found = version.Mesh;
        }
        return found;
    }

    /// <summary>Coarser versions that were not made from this mesh.</summary>
    internal (float Error, Mesh Mesh)[] Versions { init => coarser = value; }

    // If another thread is already making them, this one waits for it.
    (float, Mesh)[] SimplifyOnce()
    {
        lock (parts)
            return coarser ??= Simplify();
    }

    (float, Mesh)[] Simplify()
    {
        List<(float, Mesh)> versions = [];
        var (simplifier, last) = (new Simplifier(this), Triangles);
        foreach (var error in errors)
        {
            simplifier.Reduce(error);
            // Each version that is in view costs another draw call, so it has to save enough triangles.
            if (simplifier.Triangles > last * 0.65f || last - simplifier.Triangles < 12)
                continue;
            last = simplifier.Triangles;
            versions.Add((error, simplifier.ToMesh()));
        }
        return [.. versions];
    }

    /// <summary>
    /// A mesh with only those faces that are turned towards one of these directions. Works for rigid meshes with one material and no
    /// picture.
    /// </summary>
    public Mesh SeenFrom(Vector3[] ways)
    {
        bool IsSeen(int[] face)
        {
            var normal = Vector3.Normalize(Vector3.Cross(points[face[1]] - points[face[0]], points[face[2]] - points[face[0]]));
            return ways.Any(way => Vector3.Dot(way, normal) > 0.01f);
        }
        int[] seen = [.. indices.Chunk(3).Where(IsSeen).SelectMany(face => face)], used = [.. seen.Distinct()];
        T[] Used<T>(T[] of) => [.. used.Select(point => of[point])];
        return new(name, Used(points), Used(normals), Used(colours), [.. seen.Select(point => Array.IndexOf(used, point))],
            [parts.Single() with { Count = seen.Length }]);
    }

    /// <summary>Rises with each call of Changed.</summary>
    public int Version { get; private set; }

    /// <summary>Call this after changing points, normals or colours, for example of a swinging rope.</summary>
    public void Changed()
    {
        Bounds = Around(points);
        Version++;
    }

    static Box Around(Vector3[] points)
    {
        var box = Box.Empty;
        foreach (var point in points)
            box = box.With(point);
        return box;
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Triangles that share one material.</summary>
public readonly record struct MeshPart(string Material, int From, int Count);

/// <summary>Which bones move a point, and how much each.</summary>
public readonly record struct Grip(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights);

/// <summary>The shape of a thing. Seen from outside, corners run clockwise.</summary>
public sealed class Mesh(string name, Vector3[] points, Vector3[] normals, Vector4[] colours, int[] corners, MeshPart[] parts)
{
    /// <summary>Metres by which the coarser versions may be off.</summary>
    static readonly float[] errors = [0.008f, 0.02f, 0.05f, 0.12f, 0.3f, 0.75f];

    (float Error, Mesh Mesh)[]? coarser;

    public string Name => name;
    public Vector3[] Points => points;
    public Vector3[] Normals => normals;
    /// <summary>Linear colour; alpha tells how open the point is to the sky (1) or how buried (0).</summary>
    public Vector4[] Colours => colours;
    public int[] Corners => corners;
    public MeshPart[] Parts => parts;

    /// <summary>Where a material's picture lies on the mesh; empty when it has none.</summary>
    public Vector2[] Spots { get; init; } = [];
    /// <summary>Which bones move each point of a figure that bends; empty for all else.</summary>
    public Grip[] Grips { get; init; } = [];

    public Box Bounds { get; private set; } = Around(points);
    public int Triangles => corners.Length / 3;

    /// <summary>It never changes and is worth keeping, as those of models are. From afar a coarser one stands in for it.</summary>
    public bool IsLasting { get; init; }
    /// <summary>Its model was put out of memory, so the graphics chip need not keep it either.</summary>
    internal bool IsForgotten { get; private set; }

    internal void Forget()
    {
        IsForgotten = true;
        foreach (var (_, mesh) in coarser ?? [])
            mesh.IsForgotten = true;
    }

    /// <summary>From fine to coarse; made when first asked for, on any thread.</summary>
    public ReadOnlySpan<(float Error, Mesh Mesh)> Coarser => coarser ?? (IsLasting ? SimplifyOnce() : []);

    /// <summary>The coarsest version that is off by no more than so many metres.</summary>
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

    // Who asks while another thread is at it waits for that one.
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
            // Each version in the picture is a draw of its own, so it has to save something.
            if (simplifier.Triangles > last * 0.65f || last - simplifier.Triangles < 12)
                continue;
            last = simplifier.Triangles;
            versions.Add((error, simplifier.ToMesh()));
        }
        return [.. versions];
    }

    /// <summary>Only the faces that are turned to one of these ways. For a stiff mesh of one material and without a picture.</summary>
    public Mesh SeenFrom(Vector3[] ways)
    {
        bool IsSeen(int[] face)
        {
            var normal = Vector3.Normalize(Vector3.Cross(points[face[1]] - points[face[0]], points[face[2]] - points[face[0]]));
            return ways.Any(way => Vector3.Dot(way, normal) > 0.01f);
        }
        int[] seen = [.. corners.Chunk(3).Where(IsSeen).SelectMany(face => face)], used = [.. seen.Distinct()];
        T[] Used<T>(T[] of) => [.. used.Select(point => of[point])];
        return new(name, Used(points), Used(normals), Used(colours), [.. seen.Select(point => Array.IndexOf(used, point))],
            [parts.Single() with { Count = seen.Length }]);
    }

    /// <summary>Rises when the points were moved.</summary>
    public int Version { get; private set; }

    /// <summary>Tells that points, normals or colours have new values: a rope that swings, say.</summary>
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

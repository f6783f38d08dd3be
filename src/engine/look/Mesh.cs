using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Triangles that share one material.</summary>
public readonly record struct MeshPart(string Material, int From, int Count);

/// <summary>Which bones move a point, and how much each.</summary>
public readonly record struct Grip(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights);

/// <summary>The shape of a thing. Seen from outside, corners run clockwise.</summary>
public sealed class Mesh(string name, Vector3[] points, Vector3[] normals, Vector4[] colours, int[] corners, MeshPart[] parts)
{
    public string Name => name;
    public Vector3[] Points => points;
    public Vector3[] Normals => normals;
    /// <summary>Linear colour; alpha tells how open the spot is to the sky (1) or how buried (0).</summary>
    public Vector4[] Colours => colours;
    public int[] Corners => corners;
    public MeshPart[] Parts => parts;

    /// <summary>Where a material's picture lies on the mesh; empty when it has none.</summary>
    public Vector2[] Spots { get; init; } = [];
    /// <summary>For figures that bend; empty for all else.</summary>
    public Grip[] Grips { get; init; } = [];

    public Box Bounds { get; private set; } = Around(points);
    public int Triangles => corners.Length / 3;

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

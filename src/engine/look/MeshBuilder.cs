using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Builds meshes in code, such as floors, markings and ropes. All other meshes come from the artists' models.</summary>
public sealed class MeshBuilder(string name)
{
    readonly List<Vector3> points = [], normals = [];
    readonly List<Vector4> colours = [];
    readonly List<Vector2> uvs = [];
    readonly List<int> indices = [];
    readonly List<MeshPart> parts = [];
    int from;

    /// <summary>The colour of the points that are added next.</summary>
    public Colour Colour { get; set; } = Colour.White;
    /// <summary>How open these points are to the sky, from 0 (buried) to 1.</summary>
    public float Open { get; set; } = 1;
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    public int Point(Vector3 point, Vector3 normal, Vector2 uv = default)
    {
        points.Add(Vector3.Transform(point, Place));
        normals.Add(Vector3.Normalize(Vector3.TransformNormal(normal, Place)));
        colours.Add(Colour.Linear() with { W = Open });
        uvs.Add(uv);
        return points.Count - 1;
    }

    /// <summary>Connects three points, clockwise as seen from outside.</summary>
    public void Triangle(int a, int b, int c) => indices.AddRange([a, b, c]);

    /// <summary>Adds a flat face. Its points run clockwise, and the first is the top left corner of the picture.</summary>
    public void Face(params ReadOnlySpan<Vector3> outline)
    {
        ReadOnlySpan<Vector2> onPicture = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];
        var normal = Vector3.Cross(outline[1] - outline[0], outline[2] - outline[0]);
        var first = points.Count;
        for (var i = 0; i < outline.Length; i++)
            Point(outline[i], normal, onPicture[i % 4]);
        for (var i = 2; i < outline.Length; i++)
            Triangle(first, first + i - 1, first + i);
    }

    /// <summary>Adds all triangles of a mesh, in its own colours but without its materials.</summary>
    public void Add(Mesh mesh)
    {
        var first = AddPoints(mesh);
        foreach (var index in mesh.Indices)
            indices.Add(first + index);
    }

    /// <summary>Adds the points of a mesh without its triangles. Returns the number of the first point.</summary>
    public int AddPoints(Mesh mesh)
    {
        var first = points.Count;
        for (var i = 0; i < mesh.Points.Length; i++)
            colours[Point(mesh.Points[i], mesh.Normals[i], mesh.UVs.Length > 0 ? mesh.UVs[i] : default)] = mesh.Colours[i];
        return first;
    }

    /// <summary>Gives this material to everything that was added since the last part.</summary>
    public void Part(string material = "Solid")
    {
        if (indices.Count > from)
            parts.Add(new(material, from, indices.Count - from));
        from = indices.Count;
    }

    /// <param name="coarser">Simpler versions, from fine to coarse, and by how many metres each of them differs.</param>
    public Mesh Build(params (float Error, Mesh Mesh)[] coarser)
    {
        Part();
        return new(name, [.. points], [.. normals], [.. colours], [.. indices], [.. parts]) { UVs = [.. uvs], Versions = coarser };
    }

    /// <summary>Empties the builder. Reusing it saves new lists for the next mesh.</summary>
    public void Clear()
    {
        points.Clear();
        normals.Clear();
        colours.Clear();
        uvs.Clear();
        indices.Clear();
        parts.Clear();
        from = 0;
    }
}

using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>Finds the edges of a thing's silhouette, as the camera sees it, and makes broad lines of them.</summary>
sealed class Silhouette
{
    /// <summary>
    /// A vertex of a broad line. Its place is in pixels from the middle of the picture, with the depth as z. The line runs from From to
    /// To, and the shader rounds both ends.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    public record struct Vertex(Vector3 Place, Vector2 From, Vector2 To);

    /// <summary>
    /// An edge between two triangles, with the third corner of each. At the border of an open surface, there is only one triangle, and
    /// Right is −1.
    /// </summary>
    record struct Edge(int From, int To, int Left, int Right);

    const float Near = 0.05f;
    // Lines are moved towards the camera by a few centimetres, plus a share of the distance. Otherwise things that touch an edge would
    // hide its line.
    const float Before = 0.05f, BeforeShare = 0.03f;

    static readonly ConditionalWeakTable<Mesh, Edge[]> known = [];

    Vertex[] vertices = new Vertex[6 * 256];
    Vector4[] seen = new Vector4[1024];
    int count;
    Matrix4x4 toClip;
    Vector2 half;
    float radius, depthOfMetre;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, count);

    public void Begin(in Matrix4x4 toClip, Vector2 size, float radius)
    {
        this.toClip = toClip;
        half = size / 2;
        this.radius = radius;
        depthOfMetre = new Vector3(toClip.M13, toClip.M23, toClip.M33).Length();
        count = 0;
    }

    public void Trace(MeshView view)
    {
        See(view);
        foreach (var edge in known.GetValue(view.Mesh, Find))
        {
            var (from, to) = (seen[edge.From], seen[edge.To]);
            if (edge.Right < 0 || Faces(from, to, seen[edge.Left]) != Faces(to, from, seen[edge.Right]))
                Add(from, to);
        }
    }

    void See(MeshView view)
    {
        var (points, boneWeights) = (view.Mesh.Points, view.Mesh.BoneWeights);
        if (seen.Length < points.Length)
            Array.Resize(ref seen, points.Length);
        var place = view.Node.World * toClip;
        if (view.Pose is not { } pose || boneWeights.Length == 0)
        {
            for (var i = 0; i < points.Length; i++)
                seen[i] = Vector4.Transform(points[i], place);
            return;
        }
        for (var i = 0; i < points.Length; i++)
        {
            var (point, bones) = (points[i], boneWeights[i]);
            var bent = Vector3.Transform(point, pose[bones.Bone0]) * bones.Weights.X +
                Vector3.Transform(point, pose[bones.Bone1]) * bones.Weights.Y +
                Vector3.Transform(point, pose[bones.Bone2]) * bones.Weights.Z +
                Vector3.Transform(point, pose[bones.Bone3]) * bones.Weights.W;
            seen[i] = Vector4.Transform(bent, place);
        }
    }

    // Also correct for points behind the camera.
    static bool Faces(Vector4 a, Vector4 b, Vector4 c) =>
        Vector3.Dot(new(a.X, a.Y, a.W), Vector3.Cross(new(b.X, b.Y, b.W), new(c.X, c.Y, c.W))) > 0;

    void Add(Vector4 from, Vector4 to)
    {
        if (from.W < Near && to.W < Near)
            return;
        if (from.W < Near)
            from = Vector4.Lerp(from, to, (Near - from.W) / (to.W - from.W));
        else if (to.W < Near)
            to = Vector4.Lerp(to, from, (Near - to.W) / (from.W - to.W));
        var (a, b) = (new Vector2(from.X, from.Y) / from.W * half, new Vector2(to.X, to.Y) / to.W * half);
        var length = Vector2.Distance(a, b);
        var along = length < 1e-3f ? new(radius, 0) : (b - a) * (radius / length);
        var side = new Vector2(-along.Y, along.X);
        if (count + 6 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        var (depthFrom, depthTo) = (Depth(from), Depth(to));
        var (leftFrom, rightFrom) = (new Vector3(a - along + side, depthFrom), new Vector3(a - along - side, depthFrom));
        var (leftTo, rightTo) = (new Vector3(b + along + side, depthTo), new Vector3(b + along - side, depthTo));
        vertices[count++] = new(leftFrom, a, b);
        vertices[count++] = new(rightFrom, a, b);
        vertices[count++] = new(leftTo, a, b);
        vertices[count++] = new(leftTo, a, b);
        vertices[count++] = new(rightFrom, a, b);
        vertices[count++] = new(rightTo, a, b);
    }

    /// <summary>The depth of a point, moved a little towards the camera.</summary>
    float Depth(Vector4 point)
    {
        var nearer = MathF.Min(Before + BeforeShare * point.W, point.W - Near);
        return (point.Z - nearer * depthOfMetre) / (point.W - nearer);
    }

    static Edge[] Find(Mesh mesh)
    {
        // Points at the same place count as one. Faces have separate points in the models, because the light on them differs.
        var first = new Dictionary<Vector3, int>();
        var same = new int[mesh.Points.Length];
        for (var i = 0; i < same.Length; i++)
        {
            var place = Vector3.Round(mesh.Points[i] * 2000);
            if (!first.TryGetValue(place, out same[i]))
                first[place] = same[i] = i;
        }
        var edges = new List<Edge>();
        var open = new Dictionary<(int, int), int>();
        foreach (var part in mesh.Parts)
        {
            if (part.Material == "Shadow")
                continue;
            for (var i = 0; i < part.Count; i++)
            {
                var triangle = part.From + i / 3 * 3;
                var from = same[mesh.Indices[triangle + i % 3]];
                var to = same[mesh.Indices[triangle + (i + 1) % 3]];
                var across = same[mesh.Indices[triangle + (i + 2) % 3]];
                if (open.Remove((to, from), out var at))
                    edges[at] = edges[at] with { Right = across };
                else if (open.TryAdd((from, to), edges.Count))
                    edges.Add(new(from, to, across, -1));
            }
        }
        return [.. edges];
    }
}

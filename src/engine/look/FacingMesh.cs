using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A mesh of quads that face the camera. The caller places them again in every frame, in world coordinates.</summary>
public sealed class FacingMesh
{
    readonly Node node;
    readonly Mesh mesh;
    readonly MeshView view;
    int count, shown;
    Matrix4x4 toNode;

    /// <param name="most">The most quads in a frame.</param>
    /// <param name="isBand">The quads form a band, so they are only soft at its two sides.</param>
    public FacingMesh(Node node, Material material, int most, bool isBand = false)
    {
        this.node = node;
        var builder = new MeshBuilder("Facing");
        for (var i = 0; i < most; i++)
            builder.Face(default, default, default, default);
        builder.Part(material.Shader);
        mesh = builder.Build();
        Array.Fill(mesh.Normals, Vector3.UnitY); // lit like ground under the open sky, whichever way the quads face
        if (isBand)
        {
            foreach (ref var uv in mesh.UVs.AsSpan())
                uv.Y = 0.5f;
        }
        view = node.Add(new MeshView(mesh, material) { CastsShadow = false, Visible = false });
    }

    public void Begin()
    {
        count = 0;
        Matrix4x4.Invert(node.World, out toNode);
    }

    /// <summary>Adds a quad. Its corners run clockwise from the top left. It is as opaque as its colours.</summary>
    public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Colour top, Colour? bottom = null)
    {
        var at = count++ * 4;
        (mesh.Points[at], mesh.Points[at + 1]) = (Vector3.Transform(a, toNode), Vector3.Transform(b, toNode));
        (mesh.Points[at + 2], mesh.Points[at + 3]) = (Vector3.Transform(c, toNode), Vector3.Transform(d, toNode));
        mesh.Colours[at] = mesh.Colours[at + 1] = top.Linear();
        mesh.Colours[at + 2] = mesh.Colours[at + 3] = (bottom ?? top).Linear();
    }

    public void End()
    {
        view.Visible = count > 0;
        if (count == 0)
            return;
        // Shrink the quads that are left over from the last frame to a single point.
        for (var i = count * 4; i < shown * 4; i++)
            mesh.Points[i] = mesh.Points[0];
        if (shown == 0)
            Array.Fill(mesh.Points, mesh.Points[0], count * 4, mesh.Points.Length - count * 4);
        shown = count;
        mesh.Changed();
    }
}

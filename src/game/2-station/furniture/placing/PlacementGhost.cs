using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The transparent copy of a piece that is being placed. It is green where the piece can go and red where it can't.</summary>
public sealed class PlacementGhost : Node
{
    public static readonly Surface Surface = new("Ghost", """
        vec3 verdict = mix(vec3(0.91, 0.07, 0.04), vec3(0.03, 0.68, 0.21), amount);
        glow = verdict * 0.18 + albedo * 0.2;
        albedo *= 0.62;
        opacity = 0.68;
        """)
    { SeeThrough = true };

    static readonly Material pale = new(Surface.Name);

    readonly Outline rim = new() { On = true };
    readonly PlacementFootprintGraphic footprint;
    readonly MeshView? number;
    bool? isGreen;

    public PlacementGhost(Furniture piece) : base("Ghost")
    {
        rim.Meshes.Add(Add(new MeshView(BackToFront(piece.Node), pale) { CastsShadow = false }));
        if (piece.Node.Find("Number") is { } plate)
        {
            number = Add(new Node("Number") { Position = plate.Position, Rotation = plate.Rotation })
                .Add(new MeshView(plate.Get<MeshView>()!.Mesh, plate.Get<MeshView>()!.Materials) { CastsShadow = false });
        }
        Add(rim);
        footprint = Add(PlacementFootprintGraphic.ForPiece(piece.Size));
    }

    /// <summary>
    /// Merges the whole piece into one mesh. Its back has to be drawn first, because transparent faces don't hide what is behind them. The
    /// renderer draws a mesh from its last triangle to its first, so the back comes last here.
    /// </summary>
    static Mesh BackToFront(Node piece)
    {
        var whole = new MeshBuilder("Ghost");
        Matrix4x4.Invert(piece.World, out var toPiece);
        List<(int A, int B, int C, float Depth)> triangles = [];
        foreach (var (node, mesh) in Parts(piece))
        {
            whole.Place = node.World * toPiece;
            var first = whole.AddPoints(mesh);
            float Depth(int corner) => Vector3.Transform(mesh.Points[mesh.Indices[corner]], whole.Place).Z;
            foreach (var part in mesh.Parts.Where(part => part.Material != Material.Glass.Shader))
            {
                for (var i = part.From; i < part.From + part.Count; i += 3)
                    triangles.Add((first + mesh.Indices[i], first + mesh.Indices[i + 1], first + mesh.Indices[i + 2],
                        MathF.Min(Depth(i), MathF.Min(Depth(i + 1), Depth(i + 2)))));
            }
        }
        foreach (var (a, b, c, _) in triangles.OrderByDescending(triangle => triangle.Depth))
            whole.Triangle(a, b, c);
        return whole.Build();
    }

    static IEnumerable<(Node, Mesh)> Parts(Node branch)
    {
        var mesh = branch.Get<CabinetGoods>()?.Shape ?? (branch.Get<MeshView>() is { On: true } view ? view.Mesh : null);
        var below = branch.Children.Where(child => child is not Element and { Active: true, Name: not ("Shadow" or "Number") });
        return mesh == null ? below.SelectMany(Parts) : below.SelectMany(Parts).Prepend((branch, mesh));
    }

    public void ChangeMaterial(bool green)
    {
        if (isGreen == green)
            return;
        isGreen = footprint.IsValid = green;
        rim.Colour = rim.Edge = green ? PlacementFootprintGraphic.ValidColor : PlacementFootprintGraphic.InvalidColor;
        rim.Meshes[0].Amount = green ? 1 : 0;
    }

    /// <summary>Shows the number of the bay that a pump is held into. Outside a bay, the pump has no number.</summary>
    public void ShowNumberOf(StationPlacementArea? bay)
    {
        number?.Visible = bay != null;
        if (bay != null)
            number?.Mesh = bay.Machine.Part("Number").Get<MeshView>()!.Mesh;
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// While the camera is far away, draws many still things as a single mesh. Otherwise each of them needs its own draw calls, however small
/// it looks. "Far away" depends on the quality and the size of the window: nobody should see the difference.
/// </summary>
public sealed class FarView : Component
{
    readonly record struct Piece(Mesh Mesh, Material[] Materials, Matrix4x4 Place);

    /// <summary>The single mesh and its coarser versions differ from the things by no more than these metres.</summary>
    static readonly float[] errors = [0.02f, 0.05f, 0.12f, 0.3f];
    const float LeastSize = 8; // times the error; in a coarse version, smaller things are left out

    readonly List<MeshView> things = [];
    Node[] branches = [];
    Box space;
    Task<Mesh>? joining;
    Material[] materials = [];
    MeshView? whole;

    /// <summary>Sets the branches of nodes with the things. Call this again when one of the things has changed.</summary>
    public void Join(IEnumerable<Node> all)
    {
        Clear();
        branches = [.. all];
    }

    protected override void AfterLayout()
    {
        if (App.Renderer == null)
            return;
        if (things.Count == 0)
            FindThings();
        var eye = App.Look.Camera.Place;
        var distance = Vector3.Distance(Vector3.Clamp(eye, space.Least, space.Most), eye);
        var isFar = things.Count > 0 && distance * App.Look.ErrorPerMetre > errors[0];
        if (isFar && joining == null)
            Begin();
        if (isFar && whole == null && (joining!.IsCompleted || App.LoadsAtOnce))
            whole = Add(new Node("Far view")).Add(new MeshView(joining.Result, materials) { On = false });
        if (whole != null && whole.On != isFar)
            Show(isFar);
    }

    protected override void Destroyed() => Clear();

    void Clear()
    {
        Show(false);
        whole?.Node.Destroy();
        joining?.ContinueWith(static joined => joined.Result.Forget(), TaskContinuationOptions.OnlyOnRanToCompletion);
        (joining, whole, branches) = (null, null, []);
        things.Clear();
    }

    void FindThings()
    {
        space = Box.Empty;
        foreach (var view in branches.SelectMany(branch => branch.InChildren<MeshView>()))
        {
            // Soft shadows stay single. Nobody can see them from afar, so they aren't drawn then.
            if (view is not { IsLive: true, FindPose: null, Mesh: { IsLasting: true, UVs.Length: 0 } }
                || view.Tint != Colour.White || view.Materials.Contains(Material.Shadow))
                continue;
            things.Add(view);
            space = space.With(view.Bounds);
        }
    }

    // Switches the components off instead of setting Visible, which belongs to the things themselves.
    void Show(bool isFar)
    {
        whole?.On = isFar;
        foreach (var view in things)
            view.On = !isFar;
    }

    void Begin()
    {
        Matrix4x4.Invert(Node.World, out var toNode);
        Piece[] pieces = [.. things.Select(view => new Piece(view.Mesh, view.Materials, view.Node.World * toNode))];
        var kinds = materials = [.. pieces.SelectMany(piece => piece.Materials).Distinct()];
        joining = Task.Run(() =>
        {
            var coarser = errors[1..].Select(error => (error, Join(pieces, kinds, error))).ToArray();
            return Join(pieces, kinds, errors[0], coarser);
        });
    }

    static Mesh Join(Piece[] pieces, Material[] materials, float error, params (float, Mesh)[] coarser)
    {
        var shown = pieces.Where(piece => piece.Mesh.Bounds.Size.Length() > LeastSize * error)
            .Select(piece => piece with { Mesh = piece.Mesh.Within(error) }).ToArray();
        var count = shown.Sum(piece => piece.Mesh.Points.Length);
        var (points, normals, colours, next) = (new Vector3[count], new Vector3[count], new Vector4[count], 0);
        var firsts = new int[shown.Length];
        for (var i = 0; i < shown.Length; i++)
        {
            var (mesh, _, place) = shown[i];
            firsts[i] = next;
            mesh.Colours.CopyTo(colours, next);
            for (var k = 0; k < mesh.Points.Length; k++, next++)
            {
                points[next] = Vector3.Transform(mesh.Points[k], place);
                normals[next] = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[k], place));
            }
        }

        var (indices, parts, at) = (new int[shown.Sum(piece => piece.Mesh.Indices.Length)], new MeshPart[materials.Length], 0);
        for (var kind = 0; kind < parts.Length; kind++)
        {
            var from = at;
            for (var i = 0; i < shown.Length; i++)
            {
                for (var part = 0; part < shown[i].Materials.Length; part++)
                {
                    var (_, first, length) = shown[i].Mesh.Parts[part];
                    for (var k = first; k < first + length && shown[i].Materials[part] == materials[kind]; k++)
                        indices[at++] = firsts[i] + shown[i].Mesh.Indices[k];
                }
            }
            parts[kind] = new(materials[kind].Shader, from, at - from);
        }
        return new("Far view", points, normals, colours, indices, parts) { IsLasting = true, Versions = coarser };
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A named part of a model, placed relative to its parent. A part without a mesh marks a point.</summary>
public sealed record ModelPart(
    string Name, Vector3 Place, Quaternion Turn, Vector3 Size, Mesh? Mesh, Material[] Materials, ModelPart[] Parts)
{
    /// <summary>Converts from the part's own coordinates to those of its parent.</summary>
    public Matrix4x4 ToParent => Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(Turn) * Matrix4x4.CreateTranslation(Place);
}

/// <summary>A model made by the artists. All nodes made from it share its meshes.</summary>
public sealed class Model(ModelPart root, Skeleton? skeleton, IReadOnlyDictionary<string, Clip> clips)
{
    public ModelPart Root => root;
    public IReadOnlyDictionary<string, Clip> Clips => clips;

    /// <summary>All parts that have a mesh.</summary>
    public IEnumerable<ModelPart> Meshes => Below(root).Where(part => part.Mesh != null);

    /// <summary>Makes the coarser versions of all meshes of these models, in parallel.</summary>
    public static void Simplify(IEnumerable<Model> models) =>
        Parallel.ForEach(models.SelectMany(model => model.Meshes), SpareCores.Only, part => _ = part.Mesh!.Coarser);

    static IEnumerable<ModelPart> Below(ModelPart part) => part.Parts.SelectMany(Below).Prepend(part);

    /// <summary>Makes a new branch with a node for each part. If the model is a figure, the top node has its Bones.</summary>
    public Node Make()
    {
        var node = Make(root);
        if (skeleton != null)
            node.Add(new Bones(skeleton));
        return node;
    }

    static Node Make(ModelPart part)
    {
        var node = new Node(part.Name) { Position = part.Place, Rotation = part.Turn, Scale = part.Size };
        if (part.Mesh != null)
            node.Add(new MeshView(part.Mesh, part.Materials) { CastsShadow = part.Name != "Shadow" });
        foreach (var inner in part.Parts)
            node.Add(Make(inner));
        return node;
    }
}

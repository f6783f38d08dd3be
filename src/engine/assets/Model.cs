using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A named piece of a model with its place in the piece above. Without a mesh it marks a point.</summary>
public sealed record ModelPart(
    string Name, Vector3 Place, Quaternion Turn, Vector3 Size, Mesh? Mesh, Material[] Materials, ModelPart[] Parts)
{
    /// <summary>From its own measure to that of the piece above.</summary>
    public Matrix4x4 Standing => Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(Turn) * Matrix4x4.CreateTranslation(Place);
}

/// <summary>A thing as the artists made it. All that are made from it share its meshes.</summary>
public sealed class Model(ModelPart root, Skeleton? skeleton, IReadOnlyDictionary<string, Clip> clips)
{
    public ModelPart Root => root;
    public IReadOnlyDictionary<string, Clip> Clips => clips;

    /// <summary>All its parts that can be seen.</summary>
    public IEnumerable<ModelPart> Meshes => Below(root).Where(part => part.Mesh != null);

    /// <summary>Makes the coarser versions of all their meshes now, side by side.</summary>
    public static void Simplify(IEnumerable<Model> models) =>
        Parallel.ForEach(models.SelectMany(model => model.Meshes), SpareCores.Only, part => _ = part.Mesh!.Coarser);

    static IEnumerable<ModelPart> Below(ModelPart part) => part.Parts.SelectMany(Below).Prepend(part);

    /// <summary>A fresh branch with all its named nodes, ready to be added somewhere. A figure has its Bones on the first node.</summary>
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

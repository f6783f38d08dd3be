using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes things from the models folder, with colliders where their artists marked them.</summary>
public static class Props
{
    /// <summary>
    /// Makes a new instance of a model. Its parts "Solid", "Barrier" and "Floor" become colliders, and people walk on them or around them.
    /// The player can aim through a barrier.
    /// </summary>
    public static Node Make(string model, int layer = Layers.Default)
    {
        var thing = Game.App.Assets.Model(model).Make();
        AddColliders(thing, layer);
        return thing;
    }

    /// <summary>The box in the world that the whole thing fills, without its painted shadow on the ground.</summary>
    public static Box SeenBounds(this Node thing)
    {
        var seen = thing.Name != "Shadow" && thing.Get<MeshView>() is { } mesh ? mesh.Bounds : Box.Empty;
        for (var i = 0; i < thing.Children.Count; i++)
            seen = seen.With(thing.Children[i].SeenBounds());
        return seen;
    }

    static void AddColliders(Node node, int layer)
    {
        node.Layer = node.Name == "Barrier" ? Layers.IgnoreRaycast : layer;
        if (node.Name is "Solid" or "Barrier" or "Floor")
        {
            node.Add(new BoxCollider(Vector3.One));
            node.Add(new WalkPiece(isFloor: node.Name == "Floor"));
        }
        foreach (var child in node.Children)
            AddColliders(child, layer);
    }
}

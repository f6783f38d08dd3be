using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Things out of the models folder, as solid as their artists marked them.</summary>
public static class Props
{
    /// <summary>
    /// A fresh copy of a model. Its marks "Solid", "Barrier" and "Floor" are colliders now, and people walk on them or around them.
    /// The player's aim passes through a barrier.
    /// </summary>
    public static Node Make(string model, int layer = Layers.Default)
    {
        var thing = Game.App.Assets.Model(model).Make();
        Solidify(thing, layer);
        return thing;
    }

    /// <summary>The room in the world that all of it takes, without the patch on the ground below it.</summary>
    public static Box SeenBounds(this Node thing)
    {
        var seen = thing.Name != "Shadow" && thing.Get<MeshView>() is { } mesh ? mesh.Bounds : Box.Empty;
        for (var i = 0; i < thing.Children.Count; i++)
            seen = seen.With(thing.Children[i].SeenBounds());
        return seen;
    }

    static void Solidify(Node node, int layer)
    {
        node.Layer = node.Name == "Barrier" ? Layers.IgnoreRaycast : layer;
        if (node.Name is "Solid" or "Barrier" or "Floor")
        {
            node.Add(new BoxCollider(Vector3.One));
            node.Add(new WalkPiece(isFloor: node.Name == "Floor"));
        }
        foreach (var child in node.Children)
            Solidify(child, layer);
    }
}

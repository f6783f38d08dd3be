using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A piece that the player sets where he likes. While he carries it, it is switched off and only its ghost is seen.</summary>
/// <param name="saved">Null for what only stands for the machine of a bay.</param>
public sealed class Furniture(Furnitures.FurnitureTypes type, Node model, SaveableObject? saved = null) : Component
{
    public readonly Furnitures.FurnitureTypes type = type;
    public readonly OrderItemData data = Catalogue.Find(type);
    public readonly SaveableObject? saved = saved;

    /// <summary>Across, high and deep, around the point it stands on.</summary>
    public Vector3 Size { get; } = model.Part("Solid").Scale;
    public Spot Spot => new(Node.WorldPosition, Node.WorldRotation.Yaw());

    /// <summary>The old owner's pieces can be moved, but not sold.</summary>
    public bool StartsInScene => saved is { id: var id }
        && (id.StartsWith("shelf", StringComparison.Ordinal) || id.StartsWith("storage", StringComparison.Ordinal));

    /// <summary>What came with the boat market is part of it, and stays where it is.</summary>
    public bool BuiltIn => saved?.id is HarbourMarket.ShelfId or HarbourMarket.FreezerId;

    /// <summary>Makes a saved thing one that can be lifted by its model.</summary>
    public static void Fit(SaveableObject thing, Furnitures.FurnitureTypes type, Node model) =>
        model.Add(new TakeFurnitureBack(thing.Add(new Furniture(type, model, thing))));

    protected override void Enabled() => ActiveSet<Furniture>.Add(this);
    protected override void Disabled() => ActiveSet<Furniture>.Remove(this);

    /// <summary>It stands there from now on, and tomorrow, too.</summary>
    public void StandOn(Spot spot, Scene scene)
    {
        if (saved!.id == "")
            saved.id = Guid.NewGuid().ToString(); // before it wakes: its boards are saved under this name
        Node.At(spot.Place, spot.Yaw).Active = true;
        if (!Node.IsInScene)
            scene.Add(Node);
        saved.Save();
    }

    /// <summary>The point lies over or under it.</summary>
    public bool Contains(Vector3 point)
    {
        const float Margin = 0.02f;
        var local = Node.ToLocal(point);
        return MathF.Abs(local.X) < Size.X / 2 + Margin && MathF.Abs(local.Z) < Size.Z / 2 + Margin;
    }
}

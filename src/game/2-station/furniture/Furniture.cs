using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A piece of furniture that the player can place. While they carry it, its node is inactive and only its ghost is visible.
/// </summary>
/// <param name="saved">Null for a copy of a machine that is already in its bay.</param>
public sealed class Furniture(Furnitures.FurnitureTypes type, Node model, SaveableObject? saved = null) : Component
{
    public readonly Furnitures.FurnitureTypes type = type;
    public readonly OrderItemData data = Catalogue.Find(type);
    public readonly SaveableObject? saved = saved;

    /// <summary>Width, height and depth. The piece's node is on the floor in the middle.</summary>
    public Vector3 Size { get; } = model.Part("Solid").Scale;
    public Spot Spot => new(Node.WorldPosition, Node.WorldRotation.Yaw());

    /// <summary>True for pieces that the station starts with. They can be moved, but not sold.</summary>
    public bool StartsInScene => saved is { id: var id }
        && (id.StartsWith("shelf", StringComparison.Ordinal) || id.StartsWith("storage", StringComparison.Ordinal));

    /// <summary>True for cabinets that come with the boat market. They can't be moved.</summary>
    public bool BuiltIn => saved?.id is HarbourMarket.ShelfId or HarbourMarket.FreezerId;

    /// <summary>Makes a saved object a piece of furniture, which the player can lift by its model.</summary>
    public static void Fit(SaveableObject thing, Furnitures.FurnitureTypes type, Node model) =>
        model.Add(new TakeFurnitureBack(thing.Add(new Furniture(type, model, thing))));

    protected override void Enabled() => ActiveSet<Furniture>.Add(this);
    protected override void Disabled() => ActiveSet<Furniture>.Remove(this);

    /// <summary>Puts the piece on this spot and saves it.</summary>
    public void StandOn(Spot spot, Scene scene)
    {
        if (saved!.id == "")
            saved.id = Guid.NewGuid().ToString(); // before it is added to the scene: its boards are saved under this id
        Node.At(spot.Place, spot.Yaw).Active = true;
        if (!Node.IsInScene)
            scene.Add(Node);
        saved.Save();
    }

    /// <summary>True if the point is within the piece's outline on the floor, at any height.</summary>
    public bool Contains(Vector3 point)
    {
        const float Margin = 0.02f;
        var local = Node.ToLocal(point);
        return MathF.Abs(local.X) < Size.X / 2 + Margin && MathF.Abs(local.Z) < Size.Z / 2 + Margin;
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The model of a product box: a carton with four flaps, a picture of the product, and the products inside.</summary>
public sealed class Carton : Node
{
    readonly record struct Flap(Node Hinge, Quaternion Open, bool Outer);

    public static readonly Vector3 Size = new(1, 0.42f, 0.69f);

    const float coverDuration = 0.45f;
    const float coverOpenAngle = 200; // degrees; the flaps fold all the way over, because the far one would hide the shelf
    const float Peek = 0.65f; // share of each product's height that rises above the rim
    static readonly Vector3 roomInside = new(0.94f, 0.38f, 0.62f);

    readonly Node shut, open, inlay;
    readonly Flap[] coverFlaps;
    float goodsHeight;
    float coverFoldProgress;

    public Carton(OrderItemData data) : base($"Box of {data.itemName}")
    {
        var assets = Game.App.Assets;
        shut = Add(assets.Model("carton").Make());
        open = Add(assets.Model("carton_open").Make());
        inlay = open.Part("Inlay");
        shut.Part("Shadow").PutInto(this);
        coverFlaps = [.. open.Children.Where(part => part.Name.StartsWith("Flap", StringComparison.Ordinal))
            .Select(part => new Flap(part, part.Rotation, part.Name is "Flap front" or "Flap back"))];
        AddLabels(data.itemType);
        ApplyFlapFoldProgress(0);
    }

    /// <summary>Adds pictures of the product to the two long sides.</summary>
    void AddLabels(DeliveryItemType.ItemTypes type)
    {
        const float Side = 0.26f, Middle = 0.2f;
        var size = DeliveryItemType.SizeOf(type);
        size *= Side / MathF.Max(size.X, size.Y);
        Add(new Node("Labels") { Position = new(0, Middle - size.Y / 2, 0), Scale = size with { Z = Size.Z + 0.016f } })
            .Add(ProductFronts.BackToBack(type));
    }

    /// <summary>
    /// Packs this many products in rows, starting with the row that is farthest from the person who carries the box. The labels face them.
    /// </summary>
    public IEnumerable<DeliveryItemType> Pack(OrderItemData data, int count)
    {
        const float Air = 1.04f, Largest = 1.25f;
        var one = DeliveryItemType.SizeOf(data.itemType);
        // As few rows as possible, and only full ones: 6 is 3 by 2, 12 is 4 by 3.
        var columns = (int)MathF.Ceiling(MathF.Sqrt(data.itemCount));
        while (data.itemCount % columns != 0)
            columns++;
        var rows = data.itemCount / columns;
        var fit = roomInside / new Vector3(columns * Air, 1, rows * Air) / one;
        var size = MathF.Min(MathF.Min(fit.X, fit.Y), MathF.Min(fit.Z, Largest));
        goodsHeight = one.Y * size;
        for (var i = 0; i < count; i++)
        {
            var product = DeliveryItemType.Make(data);
            product.Position =
                new((0.5f - (i % columns + 0.5f) / columns) * roomInside.X, 0, (0.5f - (i / columns + 0.5f) / rows) * roomInside.Z);
            (product.Rotation, product.Scale) = (Geometry.Turn(180), new(size));
            yield return inlay.Add(product).Get<DeliveryItemType>()!;
        }
    }

    /// <summary>Opens or shuts the flaps, starting from their current angle.</summary>
    public void Fold(bool opens)
    {
        var (from, to) = (coverFoldProgress, opens ? 1 : 0);
        this.Tween("cover", coverDuration * MathF.Abs(to - from), t => ApplyFlapFoldProgress(Geometry.Lerp(from, to, t))).Ease(Ease.Linear);
    }

    /// <summary>Goes from shut (0) to open (1). The upper flaps open first, then the lower ones, while the products rise.</summary>
    public void ApplyFlapFoldProgress(float progress)
    {
        coverFoldProgress = progress;
        (shut.Active, open.Active) = (progress == 0, progress > 0);
        float Phase(bool first) => Ease.SineInOut.At(Math.Clamp(2 * progress - (first ? 0 : 1), 0, 1));
        foreach (var (hinge, opened, outer) in coverFlaps)
            hinge.Rotation = opened * Geometry.Turn(0, coverOpenAngle * (1 - Phase(outer)));
        inlay.Position = new(0, 0.015f + roomInside.Y - goodsHeight * (1 - Peek * Phase(false)), 0);
    }
}

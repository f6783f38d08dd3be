using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The visible parts of a product in a cabinet: with its label if it is the first in its column, otherwise without.</summary>
sealed record ProductShapes(Mesh First, Mesh Behind, Mesh RoughlyBehind)
{
    const float Rough = 0.02f; // metres that the shape may be off, enough to remove bevels

    /// <summary>The outermost directions from which a product can be seen. The cabinet's sides and the next board block the rest.</summary>
    static readonly Vector3[] toEyes = [new(-0.77f, 0, 0.64f), new(0.77f, 0, 0.64f), new(0, 0.77f, 0.64f)];
    static readonly ProductShapes?[] made = new ProductShapes?[Enum.GetValues<DeliveryItemType.ItemTypes>().Length];

    public static ProductShapes Of(DeliveryItemType.ItemTypes type) => made[(int)type] ??= Make(DeliveryItemType.ModelOf(type).Root);

    static ProductShapes Make(ModelPart product)
    {
        var (body, first) = (product.Mesh!, new MeshBuilder(product.Name));
        first.Add(body);
        foreach (var label in product.Parts.Where(part => part.Mesh != null))
        {
            first.Place = label.ToParent;
            first.Add(label.Mesh!);
        }
        return new(first.Build().SeenFrom(toEyes), body.SeenFrom(toEyes), body.Within(Rough).SeenFrom(toEyes));
    }
}

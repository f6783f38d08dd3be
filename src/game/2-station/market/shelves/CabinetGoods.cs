using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws all resting products of a cabinet as one mesh, with only as much detail as can be seen from the player's distance. Close by, the
/// first product of each column is complete and those behind it are simpler. From afar, all are flat pictures.
/// </summary>
public sealed class CabinetGoods(Cabinet cabinet) : Component
{
    /// <summary>How far away the camera is.</summary>
    enum Distance { Near, Middle, Far }

    const float NearWithin = 3.2f, FarBeyond = 7;
    const float FartherWithGraphicsChip = 3; // all distances are this much larger, unless the quality is low
    const float DeepestInSight = 0.27f, DeepestFromAfar = 0.17f; // metres behind a column's first product; the next board hides the rest

    static readonly Material[] painted = [Material.Solid];
    static readonly MeshBuilder builder = new("Goods");

    /// <summary>One for each distance, made when it is first needed.</summary>
    readonly Mesh?[] shapes = new Mesh?[3];
    MeshView? view;
    bool isLowQuality;

    /// <summary>Call this when a product has come to rest or was taken.</summary>
    public void Changed() => Array.Clear(shapes);

    /// <summary>All products as they are drawn close by.</summary>
    public Mesh Shape => shapes[(int)Distance.Near] ??= Build(Distance.Near);

    protected override void LateUpdate()
    {
        if (isLowQuality != (App.Look.Quality == Quality.Low))
        {
            isLowQuality = !isLowQuality;
            Changed();
        }
        var metres = Geometry.FlatDistance(App.Look.Camera.Place, Node.WorldPosition) / (isLowQuality ? 1 : FartherWithGraphicsChip);
        var distance = metres switch { < NearWithin => Distance.Near, < FarBeyond => Distance.Middle, _ => Distance.Far };
        var shape = shapes[(int)distance] ??= Build(distance);
        if (shape == view?.Mesh)
            return;
        view ??= Node.Add(new MeshView(shape) { CastsShadow = false });
        view.Mesh = shape;
        view.Materials = distance == Distance.Near ? painted : ProductFronts.Print;
        view.Visible = shape.Triangles > 0;
        foreach (var shelf in cabinet.shelves)
            shelf.price.IsLegible = distance != Distance.Far;
    }

    Mesh Build(Distance distance)
    {
        builder.Clear();
        foreach (var shelf in cabinet.shelves)
        {
            var isOpenAbove = shelf == cabinet.shelves[^1];
            foreach (var (item, depth) in shelf.RestingFromBehind())
            {
                // Switched off only here, so that there is never a frame in which nothing draws the product.
                item.DrawsItself = false;
                var shape = (distance, depth) switch
                {
                    (Distance.Near, 0) => ProductShapes.Of(item.itemType).First,
                    (Distance.Near, _) when depth < DeepestInSight || isOpenAbove =>
                        isLowQuality ? ProductShapes.Of(item.itemType).RoughlyBehind : ProductShapes.Of(item.itemType).Behind,
                    (Distance.Middle, < DeepestFromAfar) or (Distance.Far, 0) => ProductFronts.CardOf(item.itemType),
                    _ => null,
                };
                builder.Place = Matrix4x4.CreateTranslation(shelf.Node.Position + item.Node.Position);
                if (shape != null)
                    builder.Add(shape);
            }
        }
        return builder.Build();
    }
}

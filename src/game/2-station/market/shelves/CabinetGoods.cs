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
    enum Eye { Near, Away, Far }

    const float NearWithin = 3.2f, FarBeyond = 7;
    const float FartherWithGraphicsChip = 3;
    const float DeepestInSight = 0.27f, DeepestFromAfar = 0.17f; // metres behind a column's first product; the next board hides the rest

    static readonly Material[] painted = [Material.Solid];
    static readonly MeshBuilder builder = new("Goods");

    /// <summary>One for each distance, made when it is first needed.</summary>
    readonly Mesh?[] shapes = new Mesh?[3];
    MeshView? view;
    bool isThrifty;

    /// <summary>Call this when a product has come to rest or was taken.</summary>
    public void Changed() => Array.Clear(shapes);

    /// <summary>All products as they are drawn close by.</summary>
    public Mesh Shape => shapes[(int)Eye.Near] ??= Build(Eye.Near);

    protected override void LateUpdate()
    {
        if (isThrifty != (App.Look.Quality == Quality.Low))
        {
            isThrifty = !isThrifty;
            Changed();
        }
        var distance = Geometry.FlatDistance(App.Look.Camera.Place, Node.WorldPosition) / (isThrifty ? 1 : FartherWithGraphicsChip);
        var eye = distance switch { < NearWithin => Eye.Near, < FarBeyond => Eye.Away, _ => Eye.Far };
        var shape = shapes[(int)eye] ??= Build(eye);
        if (shape == view?.Mesh)
            return;
        view ??= Node.Add(new MeshView(shape) { CastsShadow = false });
        view.Mesh = shape;
        view.Materials = eye == Eye.Near ? painted : ProductFronts.Print;
        view.Visible = shape.Triangles > 0;
        foreach (var shelf in cabinet.shelves)
            shelf.price.IsLegible = eye != Eye.Far;
    }

    Mesh Build(Eye eye)
    {
        builder.Clear();
        foreach (var shelf in cabinet.shelves)
        {
            var isOpenAbove = shelf == cabinet.shelves[^1];
            foreach (var (item, depth) in shelf.RestingFromBehind())
            {
                // Switched off only here, so that there is never a frame in which nothing draws the product.
                item.DrawsItself = false;
                var shape = (eye, depth) switch
                {
                    (Eye.Near, 0) => ProductShapes.Of(item.itemType).First,
                    (Eye.Near, _) when depth < DeepestInSight || isOpenAbove =>
                        isThrifty ? ProductShapes.Of(item.itemType).RoughlyBehind : ProductShapes.Of(item.itemType).Behind,
                    (Eye.Away, < DeepestFromAfar) or (Eye.Far, 0) => ProductFronts.CardOf(item.itemType),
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

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Draws all that rests in a cabinet as one shape, and no more of it than can be made out from where the player is: of each column
/// the first piece, less of those behind, and from afar only flat pictures.
/// </summary>
public sealed class CabinetGoods(Cabinet cabinet) : Component
{
    /// <summary>How far off the player is.</summary>
    enum Eye { Near, Away, Far }

    const float NearWithin = 3.2f, FarBeyond = 7;
    const float FartherWithGraphicsChip = 3;
    const float DeepestInSight = 0.27f, DeepestFromAfar = 0.17f; // farther behind the first product, the next board hides all

    static readonly Material[] painted = [Material.Solid];
    static readonly MeshBuilder builder = new("Goods");

    /// <summary>One for each eye, made when it is first needed.</summary>
    readonly Mesh?[] shapes = new Mesh?[3];
    MeshView? view;
    bool isThrifty;

    /// <summary>A piece has come to rest, or was taken.</summary>
    public void Changed() => Array.Clear(shapes);

    /// <summary>The goods as they are seen from close by.</summary>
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
                // Only now, so that there is no frame in which neither draws it.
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

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a shopper has taken off the shelves. Prices are those of the moment he took it.</summary>
public sealed class ShoppingBasket(Node insidePoint) : Component
{
    public readonly record struct Goods(DeliveryItemType product, int cents);

    static readonly Vector3[] places = [new(-0.13f, 0, 0), new(0.13f, 0, 0), new(0, 0.02f, 0.07f), new(-0.06f, 0.1f, -0.06f), new(0.08f, 0.1f, -0.04f)];

    public readonly List<Goods> goods = [];
    public int total => goods.Sum(each => each.cents);

    public static ShoppingBasket Make()
    {
        var basket = Game.App.Assets.Model("shopping_basket").Make();
        basket.Position = -basket.Find("Handle")!.Position;
        return basket.Add(new ShoppingBasket(basket.Add(new Node("Inside") { Position = new(0, 0.03f, 0) })));
    }

    /// <summary>It is his from now on, even while it is still in his hand.</summary>
    public void Add(DeliveryItemType product, int cents) => goods.Add(new(product, cents));

    /// <summary>Lets a product down among the others.</summary>
    public void Lay(DeliveryItemType product)
    {
        var at = goods.FindIndex(each => each.product == product);
        product.Node.PickUpTo(insidePoint);
        product.Node.HopTo(places[at % places.Length], Geometry.Turn(at * 70), 1, 0.05f, 0.15);
    }
}

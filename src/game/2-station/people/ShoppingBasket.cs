using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shopper's basket, which hangs by its handle.</summary>
public sealed class ShoppingBasket(Node insidePoint) : Component
{
    static readonly Vector3[] places =
        [new(-0.13f, 0, 0), new(0.13f, 0, 0), new(0, 0.02f, 0.07f), new(-0.06f, 0.1f, -0.06f), new(0.08f, 0.1f, -0.04f)];

    int count;

    static Pool Pool => The.CarriedThings.shoppingBasketPool;

    public static Node Make()
    {
        var basket = Game.App.Assets.Model("shopping_basket").Make();
        basket.Add(new ShoppingBasket(basket.Add(new Node("Inside") { Position = new(0, 0.03f, 0) })));
        return basket;
    }

    /// <summary>Takes an empty basket from the pool. Its handle is at the parent's origin.</summary>
    public static ShoppingBasket Take(Node shopper)
    {
        var basket = Pool.SpawnAndGetObject(shopper);
        basket.Position = -basket.Part("Handle").Position;
        return basket.Get<ShoppingBasket>()!;
    }

    /// <summary>Returns the basket to the pool. Goods that are still inside are destroyed.</summary>
    public void GiveBack()
    {
        insidePoint.DestroyChildren();
        count = 0;
        Pool.CloseObjectAndAddList(Node);
    }

    /// <summary>Puts a product into the basket.</summary>
    public void Lay(DeliveryItemType product, double seconds = 0.15)
    {
        product.Node.PickUpTo(insidePoint);
        product.Node.HopTo(places[count % places.Length], Geometry.Turn(count * 70), 1, 0.05f, seconds);
        count++;
    }
}

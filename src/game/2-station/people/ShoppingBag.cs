using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The paper bag in which a shopper carries his things home. Their tops look out.</summary>
public sealed class ShoppingBag(Node insidePoint) : Component
{
    const float Packed = 0.62f; // of their size, so that five fit in
    const float Tops = 0.46f;

    static Pool Pool => The.CarriedThings.shoppingBagPool;

    public static Node Make()
    {
        var bag = Game.App.Assets.Model("shopping_bag").Make();
        bag.Add(new ShoppingBag(bag.Add(new Node("Inside"))));
        return bag;
    }

    /// <summary>An empty bag unfolds there.</summary>
    public static ShoppingBag Take(Node holder, Vector3 place)
    {
        var bag = Pool.SpawnAndGetObject(holder);
        (bag.Position, bag.Scale) = (place, new(1, 0.05f, 1));
        bag.ScaleTo(Vector3.One, 0.25).Ease(Ease.CubicOut);
        return bag.Get<ShoppingBag>()!;
    }

    /// <summary>The bag goes back onto the stack. What is still in it is gone.</summary>
    public void GiveBack()
    {
        insidePoint.DestroyChildren();
        Pool.CloseObjectAndAddList(Node);
    }

    /// <summary>A product hops over the rim.</summary>
    public void Pack(DeliveryItemType product, double seconds)
    {
        var (across, row) = (insidePoint.Children.Count % 3 - 1, insidePoint.Children.Count % 2);
        var place = new Vector3(across * 0.06f, Tops - DeliveryItemType.SizeOf(product.itemType).Y * Packed, row * 0.06f - 0.03f);
        product.Node.PickUpTo(insidePoint);
        product.Node.HopTo(place, Geometry.Turn(180, 0, across * 10), Packed, 0.38f, seconds).Then(() => Node.Punch(0.06f, 0.15));
    }
}

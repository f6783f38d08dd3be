using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The paper bag in which a shopper carries their goods home. The tops of the goods stick out.</summary>
public sealed class ShoppingBag(Node insidePoint) : Component
{
    const float PackedScale = 0.62f; // scale of packed goods, so that five fit in
    const float TopHeight = 0.46f; // metres; all packed goods reach up to this height

    static Pool Pool => The.CarriedThings.shoppingBagPool;

    public static Node Make()
    {
        var bag = Game.App.Assets.Model("shopping_bag").Make();
        bag.Add(new ShoppingBag(bag.Add(new Node("Inside"))));
        return bag;
    }

    /// <summary>Unfolds an empty bag at this place.</summary>
    public static ShoppingBag Take(Node holder, Vector3 place)
    {
        var bag = Pool.SpawnAndGetObject(holder);
        (bag.Position, bag.Scale) = (place, new(1, 0.05f, 1));
        bag.ScaleTo(Vector3.One, 0.25).Ease(Ease.CubicOut);
        return bag.Get<ShoppingBag>()!;
    }

    /// <summary>Returns the bag to the pool. Goods that are still inside are destroyed.</summary>
    public void GiveBack()
    {
        insidePoint.DestroyChildren();
        Pool.CloseObjectAndAddList(Node);
    }

    /// <summary>Makes a product hop into the bag.</summary>
    public void Pack(DeliveryItemType product, double seconds)
    {
        var (across, row) = (insidePoint.Children.Count % 3 - 1, insidePoint.Children.Count % 2);
        var place = new Vector3(across * 0.06f, TopHeight - DeliveryItemType.SizeOf(product.itemType).Y * PackedScale, row * 0.06f - 0.03f);
        product.Node.PickUpTo(insidePoint);
        product.Node.HopTo(place, Geometry.Turn(180, 0, across * 10), PackedScale, 0.38f, seconds).Then(() => Node.Punch(0.06f, 0.15));
    }
}

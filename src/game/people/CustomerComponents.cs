using Tollaven.Engine;

namespace Tollaven;

/// <summary>What customers carry, and what they hold out at the register. One pays at a time, so there is one card and one note.</summary>
public sealed class CustomerComponents : Singleton<CustomerComponents>
{
    public Node card { get; private set; } = null!;
    public Node cash { get; private set; } = null!;
    public Pool shoppingBagPool { get; } = new(() => Game.App.Assets.Model("shopping_bag").Make());
    public Pool shoppingBasketPool { get; } = new(ShoppingBasket.Make);

    protected override void Created()
    {
        base.Created();
        card = Keep("bank_card");
        cash = Keep("bank_note");
        Node.Add(new Node("Bags")).Add(shoppingBagPool);
        Node.Add(new Node("Baskets")).Add(shoppingBasketPool);
    }

    Node Keep(string model)
    {
        var thing = App.Assets.Model(model).Make();
        thing.Active = false;
        return Node.Add(thing);
    }
}

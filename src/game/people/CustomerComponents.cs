using Tollaven.Engine;

namespace Tollaven;

/// <summary>What customers carry, and what they hold out when they pay.</summary>
public sealed class CustomerComponents : Singleton<CustomerComponents>
{
    const int MostNotes = 3;
    const float FanAngle = 16;

    public Pool shoppingBagPool { get; } = new(ShoppingBag.Make);
    public Pool shoppingBasketPool { get; } = new(ShoppingBasket.Make);

    protected override void Created()
    {
        base.Created();
        Node.Add(new Node("Bags")).Add(shoppingBagPool);
        Node.Add(new Node("Baskets")).Add(shoppingBasketPool);
    }

    public static Node MakeCard()
    {
        var card = Game.App.Assets.Model("bank_card").Make();
        card.Name = "Held card";
        return card;
    }

    /// <summary>The notes of this amount, fanned out, the largest on top.</summary>
    public static Node MakeCash(int cents)
    {
        var cash = new Node("Held cash");
        foreach (var (i, piece) in Money.Count(cents).Where(Money.IsNote).Take(MostNotes).Index())
            cash.Add(Money.Make(piece).At(new(0, -0.008f * i, 0.02f * i), FanAngle * i));
        return cash;
    }
}

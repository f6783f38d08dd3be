using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes the things that customers carry: baskets, bags, cash and cards.</summary>
public sealed class CustomerComponents : Singleton<CustomerComponents>
{
    const int MostNotes = 3;
    const float FanAngle = 16;
    const float CoinStep = 0.058f;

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

    /// <summary>Makes this amount of cash: a fan of notes with the largest on top, and the coins along its lower edge.</summary>
    public static Node MakeCash(int cents)
    {
        var cash = new Node("Held cash");
        foreach (var (i, piece) in Money.Count(cents).Where(Money.IsNote).Take(MostNotes).Index())
            cash.Add(Money.Make(piece).At(new(0, -0.008f * i, 0.02f * i), FanAngle * i));
        foreach (var (i, piece) in Money.Count(cents).Where(static piece => !Money.IsNote(piece)).Index())
            cash.Add(Money.Make(piece).At(new(0.09f - CoinStep * i, 0.01f + 0.003f * i, -0.066f)));
        return cash;
    }
}

namespace Tollaven.Play;

sealed class CafeFacts : IFacts
{
    public Fact[] All =>
    [
        new("deck_guests", visitor => Find<HarbourCafeDeck>(visitor)?.Present ?? 0),
        new("cafe_guests", visitor => Find<CoffeeShopCafe>(visitor)?.Present ?? 0),
        new("cafe_orders", visitor => Find<CoffeeShopCafe>(visitor)?.Tables.Count(table => table.AwaitsCoffee) ?? 0),
        new("barista", visitor => Find<CoffeeShopCafe>(visitor)?.Barista?.Now.ToString() ?? "Off"),
    ];

    static T? Find<T>(Visitor visitor) where T : Cafe => visitor.Station!.Select(node => node.Get<T>()).OfType<T>().FirstOrDefault();
}

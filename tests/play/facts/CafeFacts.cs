namespace Tollaven.Play;

sealed class CafeFacts : IFacts
{
    public Fact[] All =>
    [
        new("deck_guests", visitor => Find<HarbourCafeDeck>(visitor, static _ => true)?.Present ?? 0),
        new("cafe_guests", visitor => Shop(visitor, CoffeeShopArea.Id)?.Present ?? 0),
        new("cafe_orders", visitor => Shop(visitor, CoffeeShopArea.Id)?.Tables.Count(table => table.AwaitsTreats) ?? 0),
        new("barista", visitor => Shop(visitor, CoffeeShopArea.Id)?.Keeper?.Now.ToString() ?? "Off"),
        new("bakery_guests", visitor => Shop(visitor, BakeryArea.Id)?.Present ?? 0),
        new("baker", visitor => Shop(visitor, BakeryArea.Id)?.Keeper?.Now.ToString() ?? "Off"),
        new("store_guests", visitor => Shop(visitor, ClothingStoreArea.Id)?.Present ?? 0),
    ];

    static ShopCafe? Shop(Visitor visitor, string id) => Find<ShopCafe>(visitor, cafe => cafe.Shop.Id == id);

    static T? Find<T>(Visitor visitor, Func<T, bool> isIt) where T : Cafe =>
        visitor.Station!.Select(node => node.Get<T>()).OfType<T>().FirstOrDefault(isIt);
}

namespace Tollaven.Play;

sealed class CoffeeShopFacts : IFacts
{
    public Fact[] All =>
    [
        new("rent", _ => Shop.Rent),
        new("rent_cap", _ => Shop.RentCap),
        new("renovation", _ => Shop.StarDigits),
        new("upgrading", _ => Shop.Busy ? 1 : 0),
    ];

    static ShopRenovation Shop => ShopRenovation.Find(CoffeeShopArea.Id)!;
}

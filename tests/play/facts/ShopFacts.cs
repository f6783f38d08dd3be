namespace Tollaven.Play;

sealed class ShopFacts : IFacts
{
    public Fact[] All =>
    [
        new("rent", _ => ShopRenovation.All.Sum(shop => shop.Rent)),
        new("upgrading", _ => ShopRenovation.All.Exists(shop => shop.Busy) ? 1 : 0),
    ];
}

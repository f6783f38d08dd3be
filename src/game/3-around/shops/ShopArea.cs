namespace Tollaven;

/// <summary>The base class of all rented shops. Each one only adds its description.</summary>
public abstract class ShopArea(RentedShop shop) : Area, IBusiness
{
    public StationExpansionCatalog.Entry Business => shop.Business;
    /// <summary>The files of the models that are visible when the station opens.</summary>
    public IEnumerable<string> Models => ShopLooks.Files(shop, ShopRenovation.SavedStars(shop)).Append($"models/{shop.Folder}/house.glb");

    public override DebugOption[] DebugOptions =>
        [new("Shops", "renovate_" + shop.Id) { Value = () => ShopRenovation.Find(shop.Id)?.StarDigits, Set = Renovate }];

    public void Build(Station station) => StationShop.Build(station, shop);

    public override void Grow() => Renovate("3333");

    void Renovate(string digits)
    {
        StationExpansions.Grant(shop.Id);
        ShopRenovation.Find(shop.Id)?.Renovate(digits);
    }
}

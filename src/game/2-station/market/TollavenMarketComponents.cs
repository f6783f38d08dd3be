namespace Tollaven;

/// <summary>The goods of both shops. Asked without a name, it answers for the station's.</summary>
public sealed class TollavenMarketComponents : Singleton<TollavenMarketComponents>
{
    public readonly MarketStock station = new(isAtHarbour: false), harbour = new(isAtHarbour: true);

    public List<ShelfGeneralManager> shelfGeneralManagers => station.shelfGeneralManagers;

    public bool IsHaveProduct() => station.IsHaveProduct();
    public List<DeliveryItemType> GetProducts(int productCount) => station.GetProducts(productCount);
}

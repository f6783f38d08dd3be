namespace Tollaven;

/// <summary>The goods of both shops. Its methods are about the station's market.</summary>
public sealed class TollavenMarketComponents : Singleton<TollavenMarketComponents>
{
    public readonly MarketStock station = new(isAtHarbour: false), harbour = new(isAtHarbour: true);

    public List<ShelfGeneralManager> shelfGeneralManagers => station.shelfGeneralManagers;

    public bool IsHaveProduct() => station.IsHaveProduct();
    public List<DeliveryItemType> GetProducts(int productCount) => station.GetProducts(productCount);
}

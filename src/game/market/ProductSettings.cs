namespace Tollaven;

/// <summary>The panel where the player sets what a product costs.</summary>
public sealed class ProductSettings : Singleton<ProductSettings>
{
    public void Open(OrderItemData data, ProdutPriceSettingEntry entry) { }

    /// <summary>A product went on sale for the first time: the player is asked for its price as soon as he is free.</summary>
    public void RequestFirstStockPrice(OrderItemData data, ProdutPriceSettingEntry label) { }
}

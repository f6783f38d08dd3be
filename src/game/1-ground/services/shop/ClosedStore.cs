namespace Tollaven;

/// <summary>Used if the game is shipped without a store: nothing can be bought.</summary>
public sealed class ClosedStore : IStoreService
{
    public string Name => "";
    public string Currency => "";
    public bool Renews => false;
    public IReadOnlyList<Receipt> Unconfirmed => [];

    public string Price(string productId) => "";
    public decimal PriceAmount(string productId) => 0;
    public void Purchase(string productId, Action<string?> ended) => ended("PurchasingUnavailable");
    public void Confirm(Receipt receipt) { }
}

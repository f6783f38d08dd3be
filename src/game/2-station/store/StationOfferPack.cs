using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a button buy one product of the store. A label shows the price, or why there is none.</summary>
public sealed class StationOfferPack(string productId, Button purchase, Label price) : Component
{
    readonly StationProductCatalog.Offer? offer = StationProductCatalog.Find(productId);

    public bool IsOwned => StationProductCatalog.IsOwned(offer);
    /// <summary>Raised when the button has been updated, so that other elements can follow.</summary>
    public Signal Refreshed { get; } = new();

    protected override void Created() => purchase.Clicked.Add(() => Purchases.Buy(productId));

    protected override void Enabled()
    {
        Purchases.Changed.Add(InitializeButton);
        InitializeButton();
    }

    protected override void Disabled() => Purchases.Changed.Remove(InitializeButton);

    void InitializeButton()
    {
        price.Text = IsOwned ? offer!.Workers.Length > 0 ? "OWNED [workers]" : "OWNED"
            : Services.Store.Price(productId) is [_, ..] text ? text : "UNAVAILABLE";
        purchase.Disabled = !Purchases.CanBuy(productId);
        Refreshed.Raise();
    }
}

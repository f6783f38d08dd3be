using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>
/// The tablet's button for a product of the store. It is green with the price, or grey with the reason why there is none.
/// </summary>
public sealed class StoreButton : TabletButton
{
    static readonly Finish face = Green with { Radius = 20 }, greyFace = new(20, new Coat(0, "#EFF0F1"));

    public StoreButton(string productId, float textSize = 34) : base("Buy " + productId, face, () => { })
    {
        TurnsGrey = false;
        var (forSale, owned, unavailable) = (Heavy(textSize, Colour.White, Align.Centre), State("#16842C"), State(NavInk));
        var tick = new IconView("Check") { Size = new(textSize) };
        var price = new Label("", forSale);
        Add(new Row { Gap = 8, Along = 0.5f, Padding = new(10, 2), Content = { tick, price } });

        var pack = Add(new StationOfferPack(productId, this, price));
        pack.Refreshed.Add(() =>
        {
            var isForSale = Purchases.CanSell(productId);
            Finish = isForSale ? face : greyFace;
            tick.Active = pack.IsOwned;
            price.Style = isForSale ? forSale : pack.IsOwned ? owned : unavailable;
        });

        TextStyle State(Colour colour) => Heavy(textSize * 0.8f, colour, Align.Centre);
    }
}

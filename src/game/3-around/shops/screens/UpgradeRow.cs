using Tollaven.Engine;
using static Tollaven.ShopNightArt;

namespace Tollaven;

/// <summary>A part of the shop in the list of upgrades, with the price of its next star. A tick means that this level is done.</summary>
public sealed class UpgradeRow : Element
{
    public const float Pitch = 104;

    /// <param name="place">Position in the list, from 0. It decides which digit key buys the star.</param>
    public UpgradeRow(ShopRenovation renovation, int station, int place, Action buy) : base("Row " + renovation.Shop.Stations[station].Key)
    {
        var (key, title, _, _, _) = renovation.Shop.Stations[station];
        Height = Pitch;
        var isDone = !renovation.Available(station);
        Add(new Panel(Well) { Margin = new(10, 6) });
        StageIcon(this, 24, 17, 70).Picture = PictureOf(renovation.Shop, station, renovation.StarsOf(station) + (isDone ? 0 : 1));
        Add(new Label(title, Words(30, White, Align.Start)).Put(108, isDone ? 33 : 14, 300, 38));
        if (isDone)
        {
            Add(new IconView("CheckWhite") { Tint = MoneyInk }.Put(514, 28, 48, 48));
            Opacity = 0.62f;
            return;
        }
        var gain = new Label(GainText(renovation.Shop), Words(21, MoneyInk, Align.Start));
        var every = new Label($"every {ShopRenovation.RentFillHours}h", Words(20, Lilac, Align.Start));
        Add(new Row { Gap = 8, Content = { gain, every } }.Put(108, 54, 324, 32));
        var price = renovation.PriceOf(station);
        var button = Add(Press("Buy " + key, ButtonGreen, $"upgrade {place + 1}", buy).Put(436, 20, 164, 60));
        button.Add(new IconView("Cash").Put(16, 8, 44, 44));
        button.Add(new Label(StationCurrencyFormatter.Compact(price, ""), Words(36, White, edge: ButtonEdge)) { Verbatim = true }
            .Put(62, 0, 94, 58));
        button.Tint = The.Cash.CanPay(price) ? White : Faded;
    }

    public static string GainText(RentedShop shop) => $"+{shop.RentPerStar} rent";

    public static Picture PictureOf(RentedShop shop, int station, int stars) => shop.Art(shop.Stations[station].Key + stars);
}

using Tollaven.Engine;
using static Tollaven.ShopNightArt;

namespace Tollaven;

/// <summary>The main part of the upgrade card. It shows the next star with its price, and the progress of the shop's level.</summary>
public sealed class NextUpgrade : Element
{
    readonly ShopRenovation renovation;
    readonly PictureView icon;
    readonly Bar levelBar;
    readonly Label countLabel, nameLabel, priceLabel;
    readonly PictureView[] stars;
    readonly Element pulse, shine;
    bool affordable;

    public NextUpgrade(ShopRenovation renovation) : base("Body")
    {
        this.renovation = renovation;
        icon = StageIcon(this, 36, 18, 150);
        levelBar = Add(new Bar().Put(20, 188, 134, 24).Striped());
        countLabel = Add(new Label("", Words(24, Pale, Align.Start)).Put(162, 182, 62, 36));
        nameLabel = Add(new Label("", Words(46, White, Align.Start, Night)).Put(232, 8, 372, 54));
        stars = [.. Enumerable.Range(0, RentedShop.MaxStars)
            .Select(i => Add(new IconView("Star").Put(232 + 46 * i, 64, 42, 42)))];
        Add(new Panel(Gain).Put(384, 67, 190, 38))
            .Add(new Label(UpgradeRow.GainText(renovation.Shop), Words(22, MoneyInk)) { Margin = new(6, 0) });

        pulse = Add(new Element("Pulse").Put(239, 124, 358, 84));
        BuyButton = pulse.Add(Press("Upgrade", ButtonGreen, "upgrade", () => renovation.Buy(renovation.Next)));
        shine = BuyButton.Add(new Element { Clips = true, ClipRadius = 22 })
            .Add(new Panel(new(0, new Coat(0, "#FFFFFF70") { Softness = 14 })) { Angle = 20 }.Put(-120, -20, 44, 124));
        BuyButton.Add(new Label("Upgrade", Words(40, White, edge: ButtonEdge)).Put(16, 0, 164, 80));
        BuyButton.Add(new IconView("Cash").Put(190, 14, 54, 54));
        priceLabel = BuyButton.Add(new Label("", Words(46, White, edge: ButtonEdge), "Price") { Verbatim = true }.Put(244, 0, 106, 80));
        Add(new EachFrame(Animate));
    }

    public Button BuyButton { get; }

    public void Refresh()
    {
        var next = renovation.Next;
        var done = renovation.DoneThisLevel;
        var all = renovation.Shop.Stations.Length;
        var (coming, price) = (renovation.StarsOf(next) + 1, renovation.PriceOf(next));
        countLabel.Show($"{done}/{all}");
        levelBar.Set((float)done / all);
        icon.Picture = UpgradeRow.PictureOf(renovation.Shop, next, coming);
        nameLabel.Text = renovation.Shop.Stations[next].Title;
        for (var i = 0; i < stars.Length; i++)
            stars[i].Tint = i < coming ? White : "#1A1080B0";
        priceLabel.Text = StationCurrencyFormatter.Compact(price, "");
        affordable = The.Cash.CanPay(price);
        BuyButton.Tint = affordable ? White : Faded;
    }

    void Animate()
    {
        var round = (float)(App.Real.Now % 3.2 / 3.2);
        pulse.Zoom = affordable ? 1 + 0.035f * RentTile.Swell(1.6) : 1;
        shine.Position = new(affordable && round > 0.55f ? 540 * (round - 0.55f) / 0.45f : 0, 0, 0);
    }
}

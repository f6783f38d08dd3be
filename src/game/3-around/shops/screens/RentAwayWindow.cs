using Tollaven.Engine;
using static Tollaven.ShopNightArt;

namespace Tollaven;

/// <summary>
/// Shows the rent of all shops from the time when the player was away. It stays open until they collect the rent, or twice the rent for an
/// advert.
/// </summary>
public sealed class RentAwayWindow : Canvas
{
    const string Placement = "Rent_Away_x2";
    const double Linger = 0.7;
    const float CrestHeight = 210, RowTop = 94, RowPitch = 116;

    readonly List<ShopRenovation> shops;
    readonly Element panel, totalBox;
    readonly AdvertOffer offer;
    bool paid;

    public RentAwayWindow(List<ShopRenovation> shops, double away) : base("Shop rent away window")
    {
        this.shops = shops;
        var below = RowTop + RowPitch * shops.Count;
        Level = CanvasLevels.Windows;
        Hit = Hit.Shield;
        (Whole, Reference) = (true, new(1380, 1030)); // leaves room for four shops
        Add(new Panel(new(0, new Coat(0, "#0805179E"))));
        panel = Add(new Element("Panel") { Anchor = Anchor.Centre, Offset = new(0, CrestHeight / 2), Size = new(760, below + 195) });
        panel.Add(new Panel(new(300, new Coat(0, "#8062EA80") { Softness = 220 })).Put(60, -200, 640, 600));
        panel.Add(new PictureView(shops[0].Shop.Art("Crest")).Put(-130, -CrestHeight, 1020, 600));
        panel.Add(new Panel(Plate));
        panel.Add(Head(80));
        panel.Add(new Label("WHILE YOU WERE AWAY", Golden(42)).Put(24, 10, 712, 60));
        for (var i = 0; i < shops.Count; i++)
            AddRow(shops[i], RowTop + RowPitch * i);

        panel.Add(new LocalizedText("Away for {0}", Words(26, Mist, Align.Start), Duration(away))
            .Put(26, below + 4, 350, 60));
        panel.Add(new Label("Total", Words(40, White, Align.End)).Put(380, below + 10, 150, 50));
        panel.Add(new IconView("Cash").Put(544, below + 8, 54, 54));
        totalBox = panel.Add(new Label($"{shops.Sum(shop => shop.Rent):N0}", Words(62, MoneyInk, Align.End, MoneyEdge))
            .Put(600, below, 134, 68));

        var once = panel.Add(Press("Collect", ButtonGreen, "collect rent", () => Pay(1), keyBelow: true).Put(25, below + 76, 340, 84));
        once.Add(new Label("Collect", Words(42, White, edge: ButtonEdge)).Put(20, 0, 300, 78));
        var twice = panel.Add(Press("Collect x2", ButtonGold, "collect rent twice", keyBelow: true).Put(395, below + 76, 340, 84));
        twice.Add(new IconView("Video").Put(22, 18, 46, 46));
        twice.Add(new Label("Collect x2", Words(42, White, edge: GoldButtonEdge)).Put(74, 0, 250, 78));
        offer = twice.Add(new AdvertOffer(twice, Placement, () => Pay(2)) { isPopup = true });
        twice.Add(new AdvertRestBadge(twice));
        Add(new EachFrame(() => once.Disabled = offer.IsWaiting));
    }

    /// <summary>Opens the window, and closes it after the player has collected the rent.</summary>
    public IEnumerator<Wait> Show()
    {
        using var held = Hold.All(The.Player.playerScript.Hold(), new Hold(Destroy));
        OnboardingModalScope.Watch(this, "rent_away");
        panel.Zoom = 0.6f;
        panel.Tween("opening", 0.28, a =>
            panel.Zoom = 1 + 0.18f * MathF.Exp(-4 * a) * MathF.Sin(MathF.Tau * a) - 0.4f * MathF.Pow(1 - a, 4)).Ease(Ease.Linear);
        yield return Wait.Until(() => paid);
        yield return Wait.Seconds(Linger, App.Real);
    }

    void AddRow(ShopRenovation renovation, float top)
    {
        var (rent, cap, isFull) = (renovation.Rent, renovation.RentCap, renovation.RentFull);
        var row = panel.Add(new Panel(Well, "Row").Put(18, top, 724, 104));
        row.Add(new PictureView(renovation.Shop.Art("Badge")).Put(14, 12, 80, 80));
        row.Add(new Label(renovation.Shop.Brand, Words(28, White, Align.Start)) { Verbatim = true }.Put(108, 12, 400, 38));
        row.Add(new Bar().Put(108, 62, 250, 28).Striped()).Set((float)rent / cap);
        row.Add(new Label(isFull ? "BOX FULL" : $"{rent:N0} / {cap:N0}", Words(22, isFull ? Gold : Lilac, Align.Start))
            .Put(370, 52, 170, 48));
        row.Add(new Label($"+{rent:N0}", Words(54, isFull ? Gold : MoneyInk, Align.End, isFull ? FullEdge : MoneyEdge))
            .Put(556, 14, 154, 76));
    }

    void Pay(int times)
    {
        if (paid || offer.IsWaiting)
            return;
        paid = panel.Disabled = true;
        offer.hiddenReason = times > 1 ? "reward_collected" : "user_closed";
        ShopRenovation.PayRent(shops, times, times > 1 ? "rent_away_ad" : "away rent", origin: totalBox);
        Vibrations.Light();
        SoundManager.PlayEffect(Sounds.getMoney);
    }
}

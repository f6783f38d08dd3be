using Tollaven.Engine;

namespace Tollaven;

/// <summary>Changes the station's cash into chips. Where no store sells chips, it is the way to more of them.</summary>
public sealed class BuyChipsUI : StationWindow
{
    sealed record ChipExchangeTier(float coinCost, int chipAmount, string picture);

    // At least $30 a hundred: a dozen at the roulette turns 100 chips into $25, and anything cheaper would print money.
    static readonly ChipExchangeTier[] tiers =
    [
        new(100, 300, "packs/chips_1000"), new(320, 1000, "packs/chips_5000"), new(1500, 5000, "packs/chips_10000"),
    ];
    /// <summary>What an advert pays.</summary>
    public const int RewardedChips = 100;
    const float CardWidth = 260, Gap = 20, Sides = 76;

    public BuyChipsUI() : base("chip_exchange", "CHIPS", new(Sides + 3 * CardWidth + 2 * Gap, 610), coverage: 0.8f)
    {
        Context = ["in_game_purchase", "chip_exchange"];
        var cards = Content.Add(new Row { Gap = Gap, Grow = 1 });
        foreach (var (index, tier) in tiers.Index())
        {
            var buy = new StationButton(StationCurrencyFormatter.Balance(tier.coinCost)) { Icon = "Cash", Key = KeyOf(index) };
            buy.Clicked.Add(() => BuyChips(tier, buy));
            buy.Add(new EachFrame(() => buy.Disabled = !The.Cash.CanPay(tier.coinCost)));
            cards.Add(Card(tier.chipAmount, tier.picture, buy));
        }
        if (Services.Settings.Spots)
        {
            var watch = new SpotButton("FREE", "Chips_RewardedAd", () => The.Chips.IncreaseCurrencyAndSave(RewardedChips, "rewarded_ad"));
            watch.Add(new ButtonKey(watch, KeyOf(tiers.Length)));
            cards.Add(Card(RewardedChips, "casino/table/chip_100", watch));
            Widen(Sides + 4 * CardWidth + 3 * Gap);
        }
        var (cash, chips) = (Balance(), Balance());
        Content.Add(new Row
        {
            Height = 58,
            Gap = 10,
            Along = 0.5f,
            Content = { BalanceIcon("Cash"), cash, new Element { Width = 30 }, BalanceIcon("Chips"), chips },
        });
        Add(new EachFrame(() =>
        {
            cash.ShowDollars(The.Cash.currencyAmount);
            chips.Show($"{The.Chips.currencyAmount:N0}");
        }));
    }

    /// <summary>The key of the card at this place.</summary>
    public static string KeyOf(int index) => $"chips {index + 1}";

    static Label Balance() => new("", StationUITheme.Text(TextRole.Body, size: 34)) { Verbatim = true };
    static IconView BalanceIcon(string name) => new(name) { Width = 46 };

    static Column Card(int chips, string picture, StationButton button)
    {
        var card = new Column($"{chips} chips") { Width = CardWidth, Padding = new(16, 16, 16, 18), Gap = 8 }.On(Style.Card, 30);
        card.Add(new Sunburst("#F2E4FF", "#C9A2F2", 22) { Grow = 1 })
            .Add(new PictureView(Game.App.Assets.Picture(picture)) { Margin = 16, Sizing = Sizing.Visible });
        var amount = StationUITheme.Text(TextRole.Title, size: 44);
        card.Add(new Label(StationCurrencyFormatter.Amount(chips), amount) { Height = 56, Verbatim = true });
        card.Add(button).Height = 92;
        return card;
    }

    /// <summary>One write takes the cash and brings the chips.</summary>
    static void BuyChips(ChipExchangeTier tier, Element from)
    {
        if (!The.Cash.CanPay(tier.coinCost))
            return;
        using var _ = StationPreferenceBatch.Begin();
        The.Cash.IncreaseCurrencyAndSave(-tier.coinCost, "chip_exchange");
        The.Chips.IncreaseCurrencyAndSave(tier.chipAmount, "chip_exchange", from);
        Deeds.Tell(new PopupTaken("in_game_purchase"));
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>The window in which the player changes cash into chips. Without a store, the buttons for more chips lead here.</summary>
public sealed class BuyChipsUI : StationWindow
{
    /// <summary>An exchange that is possible once in each day of the station.</summary>
    sealed record ChipExchangeTier(float coinCost, int chipAmount, string picture)
    {
        readonly string soldKey = $"ChipExchange.{chipAmount}.SoldOnDay";

        public bool IsSoldOut => Game.Store.Get(soldKey, 0) == The.Day.day;
        public bool CanBeBought => !IsSoldOut && The.Cash.CanPay(coinCost);
        public void MarkSold() => Game.Store.Set(soldKey, The.Day.day);
    }

    // The lowest bet is 100 chips. The casino pays $1 for 10 chips, so the price is the same: a player who wins should gain. But outside
    // bets at the roulette table turn 100 chips into $25 on average. Without a daily limit, chips at this price would print money.
    static readonly ChipExchangeTier[] tiers =
    [
        new(10, 100, "packs/chips_1000"), new(20, 200, "packs/chips_5000"),
    ];
    /// <summary>How many chips an advert pays.</summary>
    public const int RewardedChips = 100;
    const float CardWidth = 260, Gap = 20, Sides = 76;

    public BuyChipsUI() : base("chip_exchange", "CHIPS", new(WidthFor(tiers.Length), 660), coverage: 0.8f)
    {
        Context = ["in_game_purchase", "chip_exchange"];
        var rate = $"You win cash: {Money.ChipsPerDollar} chips pay $1";
        Content.Add(new Label(rate, StationUITheme.Text(TextRole.Body, size: 30)) { Height = 40 });
        var cards = Content.Add(new Row { Gap = Gap, Grow = 1 });
        foreach (var (index, tier) in tiers.Index())
        {
            var price = StationCurrencyFormatter.Balance(tier.coinCost);
            var buy = new StationButton(price) { Key = KeyOf(index) };
            buy.Clicked.Add(() => BuyChips(tier, buy));
            buy.Add(new EachFrame(() =>
            {
                buy.Disabled = !tier.CanBeBought;
                buy.Icon = tier.IsSoldOut ? "" : "Cash";
                buy.Text = tier.IsSoldOut ? "Back tomorrow" : price;
            }));
            cards.Add(Card(tier.chipAmount, tier.picture, buy));
        }
        if (Services.Settings.RewardedAds)
        {
            var watch = new AdvertButton("FREE", "Chips_RewardedAd", () => The.Chips.IncreaseCurrencyAndSave(RewardedChips, "rewarded_ad"));
            watch.Add(new ButtonKey(watch, KeyOf(tiers.Length)));
            cards.Add(Card(RewardedChips, "casino/table/chip_100", watch));
            Widen(WidthFor(tiers.Length + 1));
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

    /// <summary>The name of the key for the card at this index.</summary>
    public static string KeyOf(int index) => $"chips {index + 1}";

    static float WidthFor(int cards) => Sides + cards * CardWidth + (cards - 1) * Gap;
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

    /// <summary>Takes the cash, adds the chips and marks the tier as sold, all in one write.</summary>
    static void BuyChips(ChipExchangeTier tier, Element from)
    {
        if (!tier.CanBeBought)
            return;
        using var _ = StationPreferenceBatch.Begin();
        tier.MarkSold();
        The.Cash.IncreaseCurrencyAndSave(-tier.coinCost, "chip_exchange");
        The.Chips.IncreaseCurrencyAndSave(tier.chipAmount, "chip_exchange", from);
        Deeds.Tell(new PopupOfferTaken("in_game_purchase"));
    }
}

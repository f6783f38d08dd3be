#if !SHIPPED
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Changes the station's cash into chips. No player is offered it: only the debug panel opens it.</summary>
public sealed class BuyChipsUI : StationWindow
{
    sealed record ChipExchangeTier(string label, float coinCost, int chipAmount);

    // At least $30 a hundred: a dozen at the roulette turns 100 chips into $25, and anything cheaper would print money.
    static readonly ChipExchangeTier[] tiers = [new("Handful", 100, 300), new("Stack", 320, 1000), new("Tray", 1500, 5000)];

    public BuyChipsUI() : base("chip_exchange", "CHIPS", new(820, 500), coverage: 0.6f)
    {
        (Context, Verbatim) = (["in_game_purchase", "chip_exchange"], true);
        foreach (var tier in tiers)
        {
            var words = $"{tier.label}: {StationCurrencyFormatter.Amount(tier.chipAmount)} chips";
            var offer = new Label(words, StationUITheme.Text(TextRole.Body, size: 34) with { Across = Align.Start }) { Grow = 1 };
            var buy = new StationButton(StationCurrencyFormatter.Full(tier.coinCost), Style.Buy, () => BuyChips(tier)) { Width = 240 };
            Content.Add(new Row { Grow = 1, Padding = new(24, 14), Content = { offer, buy } }.On(Style.Row));
        }
    }

    static void BuyChips(ChipExchangeTier tier)
    {
        if (ChipManager.Instance is not { } chips || The.Cash.money < tier.coinCost)
            return;
        using var _ = StationPreferenceBatch.Begin();
        The.Cash.IncreaseMoneyAndWrite(-tier.coinCost, default, showUI: true, showInDayStatistics: false, "chip_exchange");
        chips.IncreaseCurrencyAndSave(tier.chipAmount, "chip_exchange");
        Deeds.Tell(new PopupTaken("in_game_purchase"));
    }
}
#endif

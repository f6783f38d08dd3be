using System.Globalization;

namespace Tollaven;

/// <summary>Cash, energy and chips.</summary>
public sealed class WalletsArea : Area
{
    const float GrownCash = 5000;
    const int GrownEnergy = 100;

    static CurrencyBaseManager? Cash => SimulationGameComponents.Active?.moneyManager;
    static CurrencyBaseManager? Energy => SimulationGameComponents.Active?.energyManager;
    static CurrencyBaseManager? Chips => SimulationGameComponents.Active?.chipManager;

    public override KeyBinding[] Keys =>
    [
        new("more cash", "1"),
        new("more energy", "2"),
        new("more chips", "3"),
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Money", "Get_100_Dollar") { Run = () => GiveMoney(100) },
        new("Money", "Get_1000_Dollar") { Run = () => GiveMoney(1000) },
        new("Money", "cash")
        {
            Value = () => Cash?.currencyAmount,
            Set = text => GiveMoney(double.Parse(text, CultureInfo.InvariantCulture) - Cash?.currencyAmount ?? 0),
        },

        new("Energy", "Get_10_Energy") { Run = () => Energy?.IncreaseCurrencyAndSave(10) },
        new("Energy", "Get_100_Energy") { Run = () => Energy?.IncreaseCurrencyAndSave(100) },
        new("Energy", "energy")
        {
            Value = () => Energy?.currencyAmount,
            SetNumber = energy => Energy?.IncreaseCurrencyAndSave((int)energy - Energy.currencyAmount),
        },

        new("Chips", "chips")
        {
            Value = () => Chips?.currencyAmount,
            SetNumber = chips => Chips?.IncreaseCurrencyAndSave(chips - Chips.currencyAmount),
        },
    ];

    public override void Grow()
    {
        The.Cash.IncreaseCurrencyAndSave(GrownCash - The.Cash.currencyAmount, showUI: false);
        The.Energy.IncreaseCurrencyAndSave(GrownEnergy - The.Energy.currencyAmount);
    }

    static void GiveMoney(double amount) =>
        Cash?.IncreaseCurrencyAndSave(amount, showInDayStatistics: true);
}

using System.Globalization;

namespace Tollaven;

/// <summary>Cash, energy and chips.</summary>
public sealed class WalletsArea : Area
{
    const float GrownCash = 5000;
    const int GrownEnergy = 100;

    static SimulationMoneyManager? Cash => SimulationGameComponents.Instance?.moneyManager;
    static EnergyManager? Energy => SimulationGameComponents.Instance?.energyManager;

    public override KeyBinding[] Keys =>
    [
        new("more cash", "1"),
        new("more energy", "2"),
        new("more chips", "3"),
        .. Enumerable.Range(0, 4).Select(index => new KeyBinding(BuyChipsUI.KeyOf(index), $"{index + 1}") { In = "chip exchange" }),
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Money", "Get_100_Dollar") { Run = () => GiveMoney(100) },
        new("Money", "Get_1000_Dollar") { Run = () => GiveMoney(1000) },
        new("Money", "cash")
        {
            Value = () => Cash?.money,
            Set = text => GiveMoney(double.Parse(text, CultureInfo.InvariantCulture) - Cash?.money ?? 0),
        },

        new("Energy", "Get_10_Energy") { Run = () => Energy?.ChangeEnergy(10) },
        new("Energy", "Get_100_Energy") { Run = () => Energy?.ChangeEnergy(100) },
        new("Energy", "energy") { Value = () => Energy?.energy, SetNumber = energy => Energy?.ChangeEnergy((int)energy - Energy.energy) },

        new("Chips", "chips")
        {
            Value = () => ChipManager.Instance?.currencyAmount,
            SetNumber = chips => ChipManager.Instance?.IncreaseCurrencyAndSave(chips - ChipManager.Instance.currencyAmount),
        },
    ];

    public override void Grow()
    {
        The.Cash.IncreaseMoneyAndWrite(GrownCash - The.Cash.money, default, showUI: false, showInDayStatistics: false, "gameplay");
        The.Energy.ChangeEnergy(GrownEnergy - The.Energy.energy);
    }

    static void GiveMoney(double amount) =>
        Cash?.IncreaseMoneyAndWrite(amount, default, showUI: true, showInDayStatistics: true, "gameplay");
}

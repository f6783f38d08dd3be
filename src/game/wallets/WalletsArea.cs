using System.Globalization;

namespace Tollaven;

/// <summary>Cash, energy and chips.</summary>
public sealed class WalletsArea : Area
{
    const float GrownCash = 5000;
    const int GrownEnergy = 100;

    static Balance? Cash => SimulationGameComponents.Instance?.cash;
    static Balance? Energy => SimulationGameComponents.Instance?.energy;
    static Balance? Chips => SimulationGameComponents.Instance?.chips;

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
            Value = () => Cash?.Amount,
            Set = text => GiveMoney(double.Parse(text, CultureInfo.InvariantCulture) - Cash?.Amount ?? 0),
        },

        new("Energy", "Get_10_Energy") { Run = () => Energy?.Change(10) },
        new("Energy", "Get_100_Energy") { Run = () => Energy?.Change(100) },
        new("Energy", "energy") { Value = () => Energy?.Amount, SetNumber = energy => Energy?.Change((int)energy - Energy.Amount) },

        new("Chips", "chips") { Value = () => Chips?.Amount, SetNumber = chips => Chips?.Change(chips - Chips.Amount) },
    ];

    public override void Grow()
    {
        The.Cash.Change(GrownCash - The.Cash.Amount, showUI: false);
        The.Energy.Change(GrownEnergy - The.Energy.Amount);
    }

    static void GiveMoney(double amount) =>
        Cash?.Change(amount, showInDayStatistics: true);
}

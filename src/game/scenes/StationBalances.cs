using Tollaven.Engine;

namespace Tollaven;

/// <summary>Cash, energy, chips and the level: there before anybody asks what he can afford.</summary>
static class StationBalances
{
    public static void Build(Station station)
    {
        var balances = station.Scene.Add(new Node("Balances"));
        station.Game.moneyManager = balances.Add(new SimulationMoneyManager());
        station.Game.energyManager = balances.Add(new EnergyManager());
        station.Game.starManager = balances.Add(new StarManager());
        balances.Add(new ChipManager(station.Scene.Add(new BuyChipsUI())));
    }
}

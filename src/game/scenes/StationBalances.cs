using Tollaven.Engine;

namespace Tollaven;

/// <summary>Cash, energy, chips and the level: there before anybody asks what he can afford.</summary>
static class StationBalances
{
    public static void Build(Station station)
    {
        var balances = station.Scene.Add(new Node("Balances"));
        station.Game.cash = balances.Add(Balance.OfCash());
        station.Game.energy = balances.Add(Balance.OfEnergy());
        station.Game.chips = balances.Add(Balance.OfChips());
        station.Game.starManager = balances.Add(new StarManager());
        station.Game.chipExchange = station.Scene.Add(new BuyChipsUI());
    }
}

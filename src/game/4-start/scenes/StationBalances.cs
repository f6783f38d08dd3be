using Tollaven.Engine;

namespace Tollaven;

/// <summary>Cash, energy, chips and the level. They come first, because other parts ask at once what the player can afford.</summary>
static class StationBalances
{
    public static void Build(Station station)
    {
        var balances = station.Scene.Add(new Node("Balances"));
        station.Game.moneyManager = balances.Add(CurrencyBaseManager.OfCash());
        station.Game.energyManager = balances.Add(CurrencyBaseManager.OfEnergy());
        station.Game.chipManager = balances.Add(CurrencyBaseManager.OfChips());
        station.Game.starManager = balances.Add(new StarManager());
        station.Game.chipExchange = station.Scene.Add(new BuyChipsUI());
    }
}

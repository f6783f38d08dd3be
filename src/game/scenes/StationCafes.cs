using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where guests sit: on the deck beside the boat market, and in the coffee shop.</summary>
static class StationCafes
{
    public static void Build(Station station)
    {
        StationExpansions.WhenOwned(StationExpansions.BoatMarket, () => BuildDeck(station), "models/cafes");
    }

    static void BuildDeck(Station station)
    {
        var plan = station.Plan;
        var deck = station.Scene.Add(plan.Make("harbour-cafe-deck"));
        foreach (var light in deck.Where(node => node.Name == "Light"))
            light.Add(new Lamp { Colour = "#FFD596", Strength = 2.2f, Reach = 7.5f });
        var promenade = plan.Path("stroll-shore");
        station.Scene.Add(new Node("Harbour café"))
            .Add(new HarbourCafeDeck(deck.Find("Seats")!, plan.Spot("harbour-cafe-gate").Place, [promenade[0], promenade[^1]]));
    }
}

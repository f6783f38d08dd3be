using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The two cafés: the deck next to the boat market, and the one in the coffee shop.</summary>
static class StationCafes
{
    public static void Build(Station station)
    {
        StationExpansions.WhenOwned(HarbourArea.Id, () => BuildDeck(station), "models/cafes");
        StationExpansions.WhenOwned(CoffeeShopArea.Id, () => BuildCoffeeShop(station), "models/cafes");
    }

    static void BuildDeck(Station station)
    {
        var plan = station.Plan;
        var deck = station.Scene.Add(plan.Make("harbour-cafe-deck"));
        foreach (var light in deck.Where(node => node.Name == "Light"))
            light.Add(new Lamp { Colour = "#FFD596", Strength = 2.2f, Reach = 7.5f });
        station.Scene.Add(new Node("Harbour café"))
            .Add(new HarbourCafeDeck(deck.Part("Seats"), plan.Spot("harbour-cafe-gate").Place, Ends(plan.Path("stroll-shore"))));
    }

    static void BuildCoffeeShop(Station station)
    {
        var street = Ends(station.Plan.Path("stroll-south"));
        station.Scene.Add(new Node("Coffee shop café")).Add(new CoffeeShopCafe(ShopRenovation.Find(CoffeeShopArea.Id)!, street));
    }

    static Vector3[] Ends(Vector3[] path) => [path[0], path[^1]];
}

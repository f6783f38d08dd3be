using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The cafés: the deck next to the boat market, and the rented shops.</summary>
static class StationCafes
{
    public static void Build(Station station)
    {
        StationExpansions.WhenOwned(HarbourArea.Id, () => BuildDeck(station), "models/cafes");
        var street = Ends(station.Plan.Path("stroll-south"));
        foreach (var shop in ShopRenovation.All)
        {
            StationExpansions.WhenOwned(shop.Shop.Id,
                () => station.Scene.Add(new Node("Guests in " + shop.Shop.Business.title)).Add(new ShopCafe(shop, street)), "models/cafes");
        }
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

    static Vector3[] Ends(Vector3[] path) => [path[0], path[^1]];
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds the coffee shop. It is there from the first day, but shabby and locked until the player buys it.</summary>
static class StationCoffeeShop
{
    const float RoomHeight = 4.2f, FrontWall = 0.25f, Margin = 0.02f;

    public static void Build(Station station)
    {
        var inside = station.Plan.Area("coffee-shop-inside");
        var floor = new Vector3(0, inside.Least.Y, 0);
        var root = new Node("Coffee shop").At(station.Plan.Spot("coffee-shop").Place);
        var building = root.Add(Part("house", "Building", floor));
        Node[][] looks = [.. CoffeeShopRenovation.stations.Select(each => Looks(root, each.key, floor))];
        EveningLights.LightLamps(root);
        foreach (var renovated in looks[0].Skip(1))
            EveningLights.LightWindows(renovated.Part("Upstairs"));
        root.Add(new CoffeeShopUpgradeShow());
        var shop = root.Add(new CoffeeShopRenovation(looks));
        station.Scene.Add(root);

        var room = new Box(inside.Least, inside.Most + new Vector3(0, RoomHeight, -FrontWall));
        station.Parts.place.AddRoom("Light in the coffee shop", room.Grown(Margin));
        StationExpansions.WhenOwned(CoffeeShopRenovation.Id, () =>
        {
            building.Part("Locked").Destroy();
            CoffeeShopRentSign.Hang(shop);
            station.Scene.Add(new CoffeeShopUpgradeCard(shop, station.Parts.uiComponents));
            root.Add(new CoffeeShopRentAway(shop));
        }, "pictures/coffeeshop");
    }

    static Node[] Looks(Node root, string key, Vector3 floor) => [.. Enumerable.Range(0, CoffeeShopRenovation.MaxStars + 1).Select(stars =>
    {
        var look = root.Add(Part($"{key.ToLowerInvariant()}_{stars}", $"{key} {stars}", floor));
        look.Active = false;
        return look;
    })];

    static Node Part(string model, string name, Vector3 floor)
    {
        var part = Props.Make("coffeeshop/" + model).At(floor);
        part.Name = name;
        return part;
    }
}

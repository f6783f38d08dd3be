using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Builds a rented shop. It is there from the first day, but shabby and locked until the player buys it.</summary>
static class StationShop
{
    const float RoomHeight = 4.2f, FrontWall = 0.25f, Margin = 0.02f;

    static readonly MarketDoor.Gear doorGear = new(0.76f, 0.45, 0.45, Sounds.shopBell);
    static readonly Vector3 doorZone = new(1.8f, 2, 3.4f);

    public static void Build(Station station, RentedShop shop)
    {
        var (title, inside) = (shop.Business.title, station.Plan.Area(shop.Id + "-inside"));
        var floor = new Vector3(0, inside.Least.Y, 0);
        var root = new Node(title).At(station.Plan.Spot(shop.Id).Place);
        var building = root.Add(Props.Make(shop.Folder + "/house").At(floor));
        building.Name = "Building";
        EveningLights.LightLamps(building);
        root.Add(new ShopLooks(shop, floor));
        root.Add(new ShopUpgradeShow(shop));
        var renovation = root.Add(new ShopRenovation(shop));
        ActiveSet<ShopRenovation>.Add(renovation); // at once, because other code needs the shop while the station is still being built
        station.Scene.Add(root);

        var room = new Box(inside.Least, inside.Most + new Vector3(0, RoomHeight, -FrontWall));
        station.Parts.place.AddRoom("Light in " + title, room.Grown(Margin), Vector3.UnitZ);
        StationExpansions.WhenOwned(shop.Id, () =>
        {
            building.Part("Locked").Destroy();
            AddDoor();
            RentSign.Hang(renovation);
            renovation.Card = station.Scene.Add(new ShopUpgradeCard(renovation, station.Parts.uiComponents));
        });

        void AddDoor()
        {
            var (left, right) = (building.Part("Door left"), building.Part("Door right"));
            var middle = (left.WorldPosition + right.WorldPosition) / 2 + Vector3.UnitY;
            station.Scene.Add(MarketDoor.Make(left, right, Box.Around(middle, doorZone), doorGear)).Name = title + " door";
        }
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What stands in the market, its door, and the boxes that lie about.</summary>
static class StationMarket
{
    const float ShelfDepth = 0.34f; // from the back line of a row to a cabinet's middle

    public static void Build(Station station)
    {
        var (scene, plan, parts) = (station.Scene, station.Plan, station.Parts);
        scene.Add(MarketDoor.Make(scene.FindDeep("market")!, plan.Area("market-door-zone")));
        scene.Add(new Node("Market")).Add(new TollavenMarketComponents());

        var hud = parts.uiComponents.Node;
        parts.boxButtons = hud.Add(new BoxButtons(parts.playerComponents));
        parts.boxInformationUI = hud.Add(new BoxInformationUI());
        parts.uiComponents.clickableUIList.AddGroup(parts.boxButtons);

        var counter = plan.Area("register-counter");
        scene.Add(Props.Make("register", Layers.Interactable).At(counter.Centre with { Y = counter.Least.Y }, plan.Spot("register").Yaw));

        parts.cabinetSaveLoad = new();
        parts.cabinetSaveLoad.InitializeContents(scene);
        foreach (var id in (string[])["shelf-0", "shelf-3"])
            AddFirstCabinet(station, id);

        parts.boxSaveLoad = new();
        parts.boxSaveLoad.InitializeContents(scene);
        AddStarterBox(station);
        var bin = plan.Spot("rubbish-bin");
        scene.Add(RubbishBin.Make().At(bin.Place, bin.Yaw));
    }

    /// <summary>The old owner's furniture stands where he left it until the player moves it.</summary>
    static void AddFirstCabinet(Station station, string fixture)
    {
        var id = fixture.Replace('-', ' ');
        if (station.Parts.cabinetSaveLoad.IsSavedBefore(id))
            return;
        var item = station.Plan.Item(fixture);
        var type = Enum.Parse<Furnitures.FurnitureTypes>(item.GetProperty("type").GetString()!);
        var spot = RowPlace(station.Plan, item.GetProperty("row").GetString()!, item.GetProperty("unit").GetInt32());
        var cabinet = Cabinet.Make(type);
        cabinet.id = id;
        station.Scene.Add(cabinet.Node.At(spot.Place, spot.Yaw));
        station.Parts.cabinetSaveLoad.Save(cabinet);
    }

    /// <summary>A present of the old owner, by the door of a new station.</summary>
    static void AddStarterBox(Station station)
    {
        const string GivenKey = "StarterPlacement.v2";
        if (Game.Store.Has(GivenKey))
            return;
        var spot = station.Plan.Spot("starter-box");
        var box = ProductBox.Make(Catalogue.Find(DeliveryItemType.ItemTypes.Chips)!);
        station.Scene.Add(box.Node.At(spot.Place + new Vector3(0, 0.02f, 0), spot.Yaw));
        using var _ = StationPreferenceBatch.Begin();
        station.Parts.boxSaveLoad.Save(box);
        Game.Store.Set(GivenKey, true);
        StationPreferenceBatch.Save();
    }

    /// <summary>The middle of a cabinet that stands at this place of a row along a wall.</summary>
    static Spot RowPlace(SitePlan plan, string row, int unit)
    {
        var item = plan.Item(row);
        var (start, along) = (item.GetProperty("start"), item.GetProperty("along"));
        var yaw = item.GetProperty("yaw").GetSingle();
        var place = new Vector3(start[0].GetSingle(), item.GetProperty("y").GetSingle(), start[1].GetSingle())
            + new Vector3(along[0].GetSingle(), 0, along[1].GetSingle()) * unit;
        return new(place + Geometry.Turn(yaw).Forward() * ShelfDepth, yaw);
    }
}

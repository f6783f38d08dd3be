using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where furniture may stand, and what the old owner left there.</summary>
static class StationFurnishing
{
    public static void Build(Station station)
    {
        var (scene, plan, parts) = (station.Scene, station.Plan, station.Parts);
        var hud = parts.uiComponents.Node;
        parts.takingBackFurnitureUI = hud.Add(new TakingBackFurnitureUI());
        var furnishing = scene.Add(new Node("Furnishing"));
        parts.objectPlacer = furnishing.Add(new ObjectPlacer(hud.Add(new PlacerButtons())));
        furnishing.Add(new FurnituresSaveLoad()); // before the areas, which settle what it brings

        furnishing.Add(new Node("Store"))
            .Add(new StoreSlots(plan.Area("market-floor"), plan.Row("shelf-row-back"), plan.Row("shelf-row-west")));
        foreach (var fixture in (string[])["shelf-0", "shelf-3"])
        {
            var item = plan.Item(fixture);
            var row = plan.Row(item.GetProperty("row").GetString()!);
            AddBuiltIn(station, parts.cabinetSaveLoad, fixture.Replace('-', ' '), TypeOf(item.GetProperty("type")),
                piece => row.SpotAt(item.GetProperty("unit").GetInt32(), piece.Size));
        }

        var yard = furnishing.Add(new Node("Fuel yard").At(Point(plan.Item("fuel-yard").GetProperty("origin")), plan.Spot("fuel-yard").Yaw))
            .Add(new FuelTankSpots(plan.Area("fuel-yard")));
        AddBuiltIn(station, parts.fuelStorageSaveLoad, "storage 0", Furnitures.FurnitureTypes.FuelStorage, _ => yard.Position(0));

        foreach (var pump in scene.InChildren<Pump>().ToList())
        {
            // The first pump has never stood anywhere else, and has no bay in the plan.
            var id = pump.Node.Name.Replace("pump", "pump-bay");
            furnishing.Add(new Node(id).At(pump.Node.Position)).Add(new StationPlacementArea(PlacementArea.AreaTypes.Station,
                plan.Has(id) ? plan.Area(id) : default, pump.Get<StationSave>()!, id));
        }
    }

    /// <summary>A piece stands where the old owner left it until the player moves it.</summary>
    internal static void AddBuiltIn(Station station, SaveLoad list, string id, Furnitures.FurnitureTypes type, Func<Furniture, Spot> where)
    {
        if (list.IsSavedBefore(id))
            return;
        var piece = Furnitures.Make(type);
        var spot = where(piece);
        piece.saved!.id = id;
        station.Scene.Add(piece.Node.At(spot.Place, spot.Yaw));
        list.Save(piece.saved);
    }

    internal static StoreSlots.Group Row(this SitePlan plan, string id)
    {
        var row = plan.Item(id);
        return new(Point(row.GetProperty("start")).Flat(row.GetProperty("y").GetSingle()), Point(row.GetProperty("along")),
            row.GetProperty("yaw").GetSingle(), row.GetProperty("units").GetInt32(),
            [.. row.GetProperty("types").EnumerateArray().Select(TypeOf)]);
    }

    /// <summary>The middle of a piece that begins at this marker of a row and is so many units wide.</summary>
    internal static Vector3 UnitOf(this SitePlan plan, string id, int units)
    {
        var (row, first) = (plan.Row(plan.Item(id).GetProperty("row").GetString()!), plan.Item(id).GetProperty("unit").GetInt32());
        return (row.Probe(first) + row.Probe(first + units - 1)) / 2;
    }

    static Vector3 Point(JsonElement pair) => new(pair[0].GetSingle(), 0, pair[1].GetSingle());
    static Furnitures.FurnitureTypes TypeOf(JsonElement name) => Enum.Parse<Furnitures.FurnitureTypes>(name.GetString()!);
}

using Tollaven.Engine;
using static Tollaven.FurniturePlan;

namespace Tollaven;

/// <summary>The areas for furniture, and the pieces that are there from the start.</summary>
static class StationFurnishing
{
    public static void Build(Station station)
    {
        var (scene, plan, parts) = (station.Scene, station.Plan, station.Parts);
        var hud = parts.uiComponents.Node;
        parts.takingBackFurnitureUI = hud.Add(new TakingBackFurnitureUI());
        var furnishing = scene.Add(new Node("Furnishing"));
        var buttons = hud.Add(new PlacerButtons());
        parts.uiComponents.keptClear.AddRange(buttons.Children.OfType<Element>());
        parts.objectPlacer = furnishing.Add(new ObjectPlacer(buttons));
        furnishing.Add(new FurnituresSaveLoad()); // before the areas, which find spots for the pieces it imports

        parts.storeSlots = furnishing.Add(new Node("Store"))
            .Add(new StoreSlots(plan.Area("market-floor"), plan.Row("shelf-row-back"), plan.Row("shelf-row-west")));
        foreach (var fixture in (string[])["shelf-0", "shelf-3"])
        {
            var (row, unit) = (plan.Row(plan.Value(fixture, "row").GetString()!), plan.Value(fixture, "unit").GetInt32());
            Furnitures.AddFixture(station, parts.cabinetSaveLoad, fixture.Replace('-', ' '), TypeOf(plan.Value(fixture, "type")),
                piece => row.SpotAt(unit, piece.Size));
        }

        var (middle, yaw) = plan.Spot("fuel-yard");
        var yard = furnishing.Add(new Node("Fuel yard").At(middle, yaw))
            .Add(new FuelTankSpots(plan.Area("fuel-yard")));
        Furnitures.AddFixture(station, parts.fuelStorageSaveLoad, "storage 0", Furnitures.FurnitureTypes.FuelStorage,
            _ => yard.Position(0));

        foreach (var pump in scene.InChildren<Pump>().ToList())
        {
            // The first pump is there from the start, so the plan has no bay for it.
            var id = pump.Node.Name.Replace("pump", "pump-bay");
            furnishing.Add(new Node(id).At(pump.Node.Position)).Add(new StationPlacementArea(PlacementArea.AreaTypes.Station,
                plan.Has(id) ? plan.Area(id) : default, pump.Get<StationSave>()!, id));
        }
    }
}

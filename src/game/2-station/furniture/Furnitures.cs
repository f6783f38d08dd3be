using static Tollaven.PlacementArea;

namespace Tollaven;

/// <summary>The kinds of furniture and equipment a station can have.</summary>
public static class Furnitures
{
    /// <summary>Their numbers are saved.</summary>
    public enum FurnitureTypes { Shelf1, Shelf2, Shelf3, Shelf4, FuelStorage, GusPump, StarterBeverageCooler, EvCharger, SelfCheckout }

    /// <summary>A new piece that is in no scene yet.</summary>
    public static Furniture Make(FurnitureTypes type) => type switch
    {
        FurnitureTypes.FuelStorage => FuelStorage.Make().Get<Furniture>()!,
        FurnitureTypes.GusPump => StandIn(type, "pump"),
        FurnitureTypes.EvCharger => StandIn(type, "ev_charger"),
        FurnitureTypes.SelfCheckout => StandIn(type, "self_checkout"),
        _ => Cabinet.Make(type).Get<Furniture>()!,
    };

    /// <summary>Adds a piece that a shop comes with, unless the saved game has it already.</summary>
    public static void AddFixture(Station station, SaveLoad list, string id, FurnitureTypes type, Func<Furniture, Spot> where)
    {
        if (list.IsSavedBefore(id))
            return;
        var piece = Make(type);
        var spot = where(piece);
        piece.saved!.id = id;
        station.Scene.Add(piece.Node.At(spot.Place, spot.Yaw));
        list.Save(piece.saved);
    }

    /// <summary>Where it may stand.</summary>
    public static AreaTypes AreaType(this FurnitureTypes type) => type switch
    {
        FurnitureTypes.FuelStorage => AreaTypes.FuelStorage,
        FurnitureTypes.GusPump => AreaTypes.Station,
        FurnitureTypes.EvCharger => AreaTypes.Charger,
        FurnitureTypes.SelfCheckout => AreaTypes.SelfCheckout,
        _ => AreaTypes.Market,
    };

    /// <summary>Only the look of a machine: the real one waits in its bay, unseen until this is placed there.</summary>
    static Furniture StandIn(FurnitureTypes type, string name)
    {
        var model = Game.App.Assets.Model(name).Make();
        return model.Add(new Furniture(type, model));
    }
}

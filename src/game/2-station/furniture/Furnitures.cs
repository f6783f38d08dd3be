using static Tollaven.PlacementArea;

namespace Tollaven;

/// <summary>The kinds of furniture and equipment a station can have.</summary>
public static class Furnitures
{
    /// <summary>The numbers are saved, so new types go last.</summary>
    public enum FurnitureTypes { Shelf1, Shelf2, Shelf3, Shelf4, FuelStorage, GusPump, StarterBeverageCooler, EvCharger, SelfCheckout }

    /// <summary>Creates a piece that isn't in a scene yet.</summary>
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

    public static AreaTypes AreaType(this FurnitureTypes type) => type switch
    {
        FurnitureTypes.FuelStorage => AreaTypes.FuelStorage,
        FurnitureTypes.GusPump => AreaTypes.Station,
        FurnitureTypes.EvCharger => AreaTypes.Charger,
        FurnitureTypes.SelfCheckout => AreaTypes.SelfCheckout,
        _ => AreaTypes.Market,
    };

    /// <summary>
    /// Creates only the model of a machine. The real machine is already in its bay, and is hidden until this piece is placed there.
    /// </summary>
    static Furniture StandIn(FurnitureTypes type, string name)
    {
        var model = Game.App.Assets.Model(name).Make();
        return model.Add(new Furniture(type, model));
    }
}

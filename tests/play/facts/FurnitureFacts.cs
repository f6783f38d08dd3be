namespace Tollaven.Play;

sealed class FurnitureFacts : IFacts
{
    public Fact[] All =>
    [
        new("furniture", _ => Holdings.StandingFurniture),
        new("pieces", _ => string.Join(", ", ActiveSet<Furniture>.Snapshot([]).Select(piece => piece.data.itemName))),
        new("shelves", _ => ActiveSet<Furniture>.Count(piece => piece.type == Furnitures.FurnitureTypes.Shelf2)),
        new("pumps", _ => ActiveSet<Pump>.Count()),
        new("capacity", _ => The.Fuel.fuelCapacity),
        new("crates", _ => ActiveSet<FurnitureBox>.Count()),
        new("ghost", _ => The.Station.objectPlacer is { currentObject: not null } placer ? placer.ReadyToPlace ? "green" : "red" : "none"),
    ];
}

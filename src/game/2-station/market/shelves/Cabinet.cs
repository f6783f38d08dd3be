using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shelf unit or cooler, with its boards and the products on them.</summary>
public sealed class Cabinet : SaveableObject
{
    sealed record Kind(Furnitures.FurnitureTypes Type, string Model, Aisles Aisle);

    /// <summary>Saved games contain indices into this list, so new rows go last.</summary>
    static readonly Kind[] kinds =
    [
        new(Furnitures.FurnitureTypes.Shelf1, "shelf_car_care", Aisles.CarCare),
        new(Furnitures.FurnitureTypes.Shelf2, "shelf_snacks", Aisles.Snacks),
        new(Furnitures.FurnitureTypes.Shelf3, "drinks_cooler", Aisles.Drinks),
        new(Furnitures.FurnitureTypes.Shelf4, "ice_cream_freezer", Aisles.Frozen),
        new(Furnitures.FurnitureTypes.StarterBeverageCooler, "starter_cooler", Aisles.Drinks),
        new(Furnitures.FurnitureTypes.Shelf2, "shelf_pantry", Aisles.Snacks),
        new(Furnitures.FurnitureTypes.Shelf2, "shelf_sweets", Aisles.Snacks),
    ];

    readonly Kind kind;

    Cabinet(Kind kind)
    {
        this.kind = kind;
        goods = new(this);
    }

    /// <summary>The boards, from the floor up. Their indices in this list are saved.</summary>
    public List<ShelfManager> shelves { get; } = [];
    /// <summary>The products that this cabinet can hold. They depend on the shop that it is in.</summary>
    public List<OrderItemData> orderItemDatasForShelves = [];
    /// <summary>Null on open shelves.</summary>
    public CabinetDoorOpener? cabinetDoorOpener { get; private set; }
    public readonly CabinetGoods goods;

    /// <summary>True if the cabinet has been placed and nobody is moving it.</summary>
    public bool IsStanding => IsLive && IsSaved;
    public bool IsAtHarbour => HarbourMarket.Serves(Node.WorldPosition);

    protected override SaveLoad saveLoad => The.Station.cabinetSaveLoad;
    public override int IndexInList => Array.IndexOf(kinds, kind);

    /// <summary>
    /// Creates a cabinet on the floor at its node, with its back to −z. If there are several models of this type, it gets the one that is
    /// used least.
    /// </summary>
    public static Cabinet Make(Furnitures.FurnitureTypes type) => Make(Array.IndexOf(kinds,
        kinds.Where(kind => kind.Type == type).MinBy(kind => ActiveSet<Cabinet>.Count(cabinet => cabinet.kind == kind))))!;

    /// <summary>Null if this version of the game doesn't know the kind.</summary>
    public static Cabinet? Make(int index)
    {
        if (index < 0 || index >= kinds.Length)
            return null;
        var node = new Node();
        var model = node.Add(Props.Make(kinds[index].Model, Layers.Interactable));
        var cabinet = node.Add(new Cabinet(kinds[index]));
        if (model.Find("Doors") is { } doors)
            cabinet.cabinetDoorOpener = doors.Add(new CabinetDoorOpener(doors.Part("Left door"), doors.Part("Right door")));
        for (var i = 0; model.Find($"Board {i}") is { } board; i++)
        {
            var shelf = node.Add(new Node($"Shelf {i}") { Position = board.Position }).Add(new ShelfManager(cabinet, i, board.Scale));
            cabinet.shelves.Add(shelf);
            shelf.price = ProdutPriceSettingEntry.Make(model.Part($"Tag {i}"));
        }
        node.Add(new Node("Goods")).Add(cabinet.goods);
        node.Add(new ShelfEntry(cabinet) { Framed = model });
        node.Add(new ShelfGeneralManager(cabinet));
        Furniture.Fit(cabinet, kinds[index].Type, model);
        return cabinet;
    }

    protected override void Created() => Node.Name = id;

    protected override void Enabled()
    {
        ActiveSet<Cabinet>.Add(this);
        orderItemDatasForShelves = [.. Catalogue.Items.Where(item => IsAtHarbour ? TakesAtHarbour(item) : item.aisle == kind.Aisle)];
    }

    protected override void Disabled() => ActiveSet<Cabinet>.Remove(this);

    /// <summary>At the boat market, all open shelves take both snacks and marine goods.</summary>
    bool TakesAtHarbour(OrderItemData item) => kind.Aisle is Aisles.Drinks or Aisles.Frozen
        ? item.harbourAisle == kind.Aisle
        : item.harbourAisle is Aisles.Snacks or Aisles.Marine;

    /// <summary>What the player paid for all products in the cabinet.</summary>
    public float GoodsCost => MathF.Round(shelves.Sum(static shelf => shelf.Count * (shelf.data?.unitPurchasePrice ?? 0)), 2);

    /// <summary>Deletes the cabinet and its products from the saved game.</summary>
    public override void UnSave()
    {
        foreach (var shelf in shelves)
            shelf.UnSave();
        base.UnSave();
    }

    /// <summary>True if there is room for one more of this product.</summary>
    public bool IsProductPlaceable(DeliveryItemType.ItemTypes type) =>
        orderItemDatasForShelves.Exists(item => item.itemType == type) && shelves.Exists(shelf => shelf.IsProductPlaceable(type));

    /// <summary>Puts the next product of the player's box on the board that they look at.</summary>
    public void TakeItemAt(Vector3 targetPoint)
    {
        if (The.Player.playersHandItem is { } item)
            ShelfFor(item.data, targetPoint).TakeItem(targetPoint);
    }

    /// <summary>
    /// Finds the best board for a product: one that already holds it, otherwise the nearest empty one. If no board can take it, returns the
    /// one that has to refuse it: a full one with the same product, otherwise the nearest.
    /// </summary>
    public ShelfManager ShelfFor(OrderItemData product, Vector3 targetPoint)
    {
        var (best, bestRank) = (shelves[0], (Fit: int.MaxValue, Distance: 0f));
        foreach (var shelf in shelves)
        {
            var fit = (shelf.CanTake(product) ? 0 : 2) + (shelf.data == product ? 0 : 1);
            var rank = (fit, shelf.DistanceToProductArea(targetPoint));
            if (rank.CompareTo(bestRank) < 0)
                (best, bestRank) = (shelf, rank);
        }
        return best;
    }
}

/// <summary>Saves where the cabinets are.</summary>
public sealed class CabinetSaveLoad() : SaveLoad("Cabinets")
{
    protected override SaveableObject? Make(int index) => Cabinet.Make(index);
}

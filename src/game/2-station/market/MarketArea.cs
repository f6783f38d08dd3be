namespace Tollaven;

/// <summary>Goods, orders, boxes, shelves and prices.</summary>
public sealed class MarketArea : Area
{
    public override KeyBinding[] Keys =>
    [
        new("Deliver now", "G"),
        new("Deliver for an advert", "B"),
        new("Deliver fuel now", "J"),
        new("Deliver fuel for an advert", "K"),
        new("cover", "F"),
        new("throw", "Q"),
        new("cheaper", "A", "Left") { In = "price panel" },
        new("dearer", "D", "Right") { In = "price panel" },
        new("set price", "E", "Return", "Pad A") { In = "price panel" },
    ];

    public override DebugOption[] DebugOptions => [new("Market", "Fill_Shelves") { Run = FillShelves }];

    public override void Reset() => Catalogue.LoadSalePrices();
    public override void Grow() => FillShelves();

    /// <summary>Fills every board. Boards for the same kind of goods get the products in turn.</summary>
    public static void FillShelves()
    {
        Dictionary<(Aisles, bool), int> filled = [];
        foreach (var cabinet in ActiveSet<Cabinet>.Snapshot([]))
        {
            var fitting = cabinet.orderItemDatasForShelves;
            var sort = (fitting[0].aisle, cabinet.IsAtHarbour);
            foreach (var shelf in cabinet.shelves)
            {
                var turn = filled.GetValueOrDefault(sort);
                filled[sort] = turn + 1;
                var product = shelf.data ?? fitting[turn % fitting.Count];
                while (shelf.IsProductPlaceable(product.itemType))
                    shelf.PutBack(product);
            }
        }
    }
}

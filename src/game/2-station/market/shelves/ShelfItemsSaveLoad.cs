namespace Tollaven;

/// <summary>Saves which product is on each shelf, and which slots are filled.</summary>
static class ShelfItemsSaveLoad
{
    // The numbers are joined without a separator. They stay distinct because a cabinet never has more than ten shelves.
    static string TypeKey(int shelf, string cabinet) => $"SavedShelfType{shelf}{cabinet}";
    static string ItemKey(int shelf, int slot, string cabinet) => $"SavedShelfItem{shelf}{slot}{cabinet}";

    /// <summary>Null for an empty shelf, and if the saved number isn't a product's.</summary>
    public static OrderItemData? GetSavedType(int shelf, string cabinet) =>
        Catalogue.Find(Game.Store.Get(TypeKey(shelf, cabinet), -1))
            is { itemType: not DeliveryItemType.ItemTypes.None } product
            ? product
            : null;

    public static bool IsFilled(int shelf, int slot, string cabinet) => Game.Store.Has(ItemKey(shelf, slot, cabinet));

    public static void SaveItem(OrderItemData product, int shelf, int slot, string cabinet)
    {
        Game.Store.Set(ItemKey(shelf, slot, cabinet), product.number);
        Game.Store.Set(TypeKey(shelf, cabinet), product.number);
        StationPreferenceBatch.SaveSoon();
    }

    public static void DeleteItem(int shelf, int slot, string cabinet)
    {
        Game.Store.Delete(ItemKey(shelf, slot, cabinet));
        StationPreferenceBatch.SaveSoon();
    }

    public static void DeleteShelfType(int shelf, string cabinet)
    {
        Game.Store.Delete(TypeKey(shelf, cabinet));
        StationPreferenceBatch.SaveSoon();
    }
}

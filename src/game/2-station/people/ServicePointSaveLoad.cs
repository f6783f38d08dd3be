using System.Text.Json;

namespace Tollaven;

/// <summary>
/// Saves all shoppers who hold goods: first the queue at the register, from its front, then those who are still shopping. The list is kept
/// in the store, like shelves and money. So a single write moves a product into a basket or turns it into cash.
/// </summary>
public static class ServicePointSaveLoad
{
    const string Key = "AIsInPayment";

    sealed record SavedProduct(string Type, int Cents);
    sealed record SavedCustomer(int Template, SavedProduct[]? Products);

    public static void Save()
    {
        var line = The.Station.servicePoint.line.customers;
        var others = The.Customers.marketCustomers.Where(customer => !line.Contains(customer));
        var saved = line.Concat(others).Where(customer => customer is { hasPaid: false, goods.Count: > 0 })
            .Select(customer => new SavedCustomer(customer.look,
                [.. customer.goods.Select(each => new SavedProduct(each.product.itemType.ToString(), each.cents))]));
        Game.Store.Set(Key, JsonSerializer.Serialize(saved));
        StationPreferenceBatch.SaveSoon();
    }

    /// <summary>Reads the saved shoppers and their goods. Products that this version doesn't know are left out.</summary>
    public static IEnumerable<(int Look, List<Goods> Goods)> Load()
    {
        foreach (var customer in Read().OfType<SavedCustomer>())
        {
            List<Goods> goods = [];
            foreach (var product in customer.Products ?? [])
            {
                if (Enum.TryParse<DeliveryItemType.ItemTypes>(product?.Type, out var type) && Catalogue.Find(type) is { } data)
                    goods.Add(new(DeliveryItemType.Make(data).Get<DeliveryItemType>()!,
                        Math.Clamp(product!.Cents, 0, Money.Cents(data.maxUnitSalePrice))));
            }
            if (goods.Count > 0)
                yield return (Math.Clamp(customer.Template, 0, Townspeople.Looks.Length - 1), goods);
        }
    }

    static SavedCustomer[] Read()
    {
        var text = Game.Store.Get(Key, "[]");
        if (SavedJson.Read<SavedCustomer[]>(text) is { } saved)
            return saved;
        SavedJson.KeepDamaged(Key, text, "line");
        return [];
    }
}

namespace Tollaven;

/// <summary>A part of the shop: one button at the left of the tablet.</summary>
public sealed record TabletCategory(string Title, string Subtitle, string Icon, Func<OrderItemData, bool> Holds)
{
    public static readonly TabletCategory
        Market = new("Market", "Stock up for your customers", "Basket", item => item.aisle != Aisles.Nowhere) { HasAisles = true },
        Fuel = new("Fuel Products", "Fuel supplies and equipment", "Fuel", item => item.isFuel);

    /// <summary>From the top down. What none of them holds is not for sale.</summary>
    public static readonly TabletCategory[] All = [Market, Fuel];

    /// <summary>It shows its goods aisle by aisle.</summary>
    public bool HasAisles { get; init; }
}

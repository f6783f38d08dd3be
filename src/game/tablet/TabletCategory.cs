namespace Tollaven;

/// <summary>A part of the shop whose goods go into the cart. What no category holds is not for sale.</summary>
public sealed record TabletCategory(string Title, string Subtitle, string Icon, int Place, Func<OrderItemData, bool> Holds)
    : TabletEntry(Title, Icon, Place)
{
    public static readonly TabletCategory
        Market = new("Market", "Stock up for your customers", "Basket", 10, item => item.aisle != Aisles.Nowhere) { HasAisles = true },
        Fuel = new("Fuel Products", "Fuel supplies and equipment", "Fuel", 20, item => item.isFuel);

    /// <summary>It shows its goods aisle by aisle.</summary>
    public bool HasAisles { get; init; }
}

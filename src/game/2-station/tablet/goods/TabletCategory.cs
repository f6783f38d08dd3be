namespace Tollaven;

/// <summary>A tab above the goods of a category, and a test for the goods that it shows.</summary>
/// <param name="Picture">Path of an icon or of a product's picture.</param>
public sealed record TabletSection(string Title, string Picture, Func<OrderItemData, bool> Holds);

/// <summary>While Holds returns true, a category shows a panel instead of its goods.</summary>
public sealed record TabletLock(Func<bool> Holds, string Subtitle, Func<Engine.Element> Panel);

/// <summary>A category of goods that can be put into the cart. Items without a category can't be bought.</summary>
public sealed record TabletCategory(string Title, string Subtitle, string Icon, int Place, Func<OrderItemData, bool> Holds)
    : TabletEntry(Title, Icon, Place)
{
    public static readonly TabletCategory
        Market = new("Market", "Stock up for your customers", "Basket", 10,
        [
            new("Snacks", "icons/Snacks", item => item.aisle == Aisles.Snacks),
            new("Drinks", "icons/Drinks", item => item.aisle == Aisles.Drinks),
            new("Car Care", "icons/CarCare", item => item.aisle == Aisles.CarCare),
            new("Ice Cream", "icons/IceCream", item => item.aisle == Aisles.Frozen),
        ])
        { Shown = Shops.Station },
        HarbourMarket = new("Market", "Stock up for the boat crews", "Basket", 10,
        [
            new("Snacks", "icons/Snacks", item => item.harbourAisle == Aisles.Snacks),
            new("Drinks", "icons/Drinks", item => item.harbourAisle == Aisles.Drinks),
            new("Marine", "products/FishingLures", item => item.harbourAisle == Aisles.Marine),
            new("Frozen", "products/IceBag", item => item.harbourAisle == Aisles.Frozen),
        ])
        { Shown = Shops.Harbour },
        Fuel = new("Fuel Products", "Fuel supplies and equipment", "Fuel", 20,
        [
            new("Fuel", "icons/Barrel", item => item.isFuel),
            new("Equipment", "icons/Fuel",
                item => item.furnitureType is Furnitures.FurnitureTypes.GusPump or Furnitures.FurnitureTypes.FuelStorage),
        ]);

    public TabletCategory(string title, string subtitle, string icon, int place, TabletSection[] sections)
        : this(title, subtitle, icon, place, item => sections.Any(section => section.Holds(item))) => Sections = sections;

    public TabletLock? Lock { get; init; }

    /// <summary>If there are none, the category shows all its goods at once.</summary>
    public TabletSection[] Sections { get; } = [];
}

using static Tollaven.Aisles;
using static Tollaven.DeliveryItemType.ItemTypes;
using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven;

/// <summary>
/// Everything that can be ordered. Saved games contain the numbers and names, so these must never change. A new row goes where it fits, and
/// its number is the highest one plus one.
/// </summary>
public static class Catalogue
{
    const int LitresInFourTanks = 400; // the most that a station can store

    public static readonly OrderItemData[] Items =
    [
        // number, type, name, aisle, aisle at the boat market, level, cost, first price, highest price, pieces per box, delivery seconds
        Product(0, Chips, "Chips", Snacks, Snacks, 1, 1, 2.6f, 4.5f, 8, 10),
        Product(1, Coffee, "Coffee", Drinks, Nowhere, 4, 1.5f, 3.85f, 6.75f, 10, 12),
        Product(2, Cola, "Cola", Drinks, Drinks, 1, 1, 2.6f, 4.5f, 12, 10),
        Product(3, Cookies, "Cookies", Snacks, Nowhere, 1, 1.2f, 2.8f, 4.8f, 10, 10),
        Product(4, EnergyDrink, "Energy Drink", Drinks, Nowhere, 5, 2, 4.7f, 8, 12, 14),
        Product(5, MotorOil, "Motor Oil", CarCare, Nowhere, 8, 6, 12.5f, 20.25f, 6, 16),
        Product(6, AirFreshener, "Air Freshener", CarCare, Nowhere, 5, 2.5f, 6, 10.25f, 12, 14),
        Product(7, IceCream, "Ice Cream", Frozen, Frozen, 6, 2.25f, 5.4f, 9.25f, 8, 14),
        Product(8, LemonSoda, "Lemon Soda", Drinks, Nowhere, 3, 1.2f, 3.15f, 5.5f, 12, 12),
        Product(9, RootBeer, "Root Beer", Drinks, Nowhere, 8, 2, 5.6f, 10, 12, 16),
        Product(10, Water, "Water", Drinks, Drinks, 2, 0.8f, 2.4f, 4.4f, 12, 10),
        Product(11, OrangeJuice, "Orange Juice", Drinks, Nowhere, 7, 2, 5.25f, 9.25f, 10, 14),
        Product(12, IcedTea, "Iced Tea", Drinks, Nowhere, 9, 2.25f, 5.95f, 10.5f, 12, 16),
        Product(13, ChocoIceBar, "Choco Ice Bar", Frozen, Nowhere, 10, 2.75f, 6.9f, 12, 12, 16),
        Product(14, FruitIcePop, "Fruit Ice Pop", Frozen, Frozen, 6, 1.75f, 4.7f, 8.25f, 12, 14),
        Product(15, IceCreamSandwich, "Ice Cream Sandwich", Frozen, Nowhere, 13, 3.5f, 8.8f, 15.25f, 10, 18),
        Product(16, ChocolateBar, "Chocolate Bar", Snacks, Nowhere, 2, 1.25f, 3.05f, 5.25f, 12, 12),
        Product(17, PeanutButterCups, "Peanut Butter Cups", Snacks, Nowhere, 13, 3.25f, 8.4f, 14.75f, 10, 18),
        Product(18, Nuts, "Nuts", Snacks, Nowhere, 9, 2.75f, 6.6f, 11.25f, 10, 16),
        Product(19, BeefJerky, "Beef Jerky", Snacks, Nowhere, 14, 4.5f, 10.6f, 18, 10, 20),
        Product(20, PotatoChips, "Potato Chips", Snacks, Nowhere, 3, 1.5f, 3.65f, 6.25f, 8, 12),
        Product(21, BlueCola, "Blue Cola", Drinks, Nowhere, 12, 2.75f, 7.35f, 13, 12, 18),
        Product(22, PeanutBar, "Peanut Bar", Snacks, Nowhere, 4, 1.5f, 3.85f, 6.75f, 12, 12),
        Product(23, SportsDrink, "Sports Drink", Drinks, Drinks, 11, 2.75f, 7.15f, 12.5f, 12, 18),
        Product(24, CheeseSnacks, "Cheese Snacks", Snacks, Nowhere, 10, 2.75f, 7, 12.25f, 8, 16),
        Product(25, CitrusSoda, "Citrus Soda", Drinks, Nowhere, 14, 3, 8.2f, 14.5f, 12, 20),
        Product(26, FruitCandy, "Fruit Candy", Snacks, Nowhere, 7, 2, 5.25f, 9.25f, 10, 14),
        Product(27, PremiumEnergy, "Premium Energy", Drinks, Nowhere, 15, 4, 9.75f, 16.75f, 12, 20),
        Product(28, CrispyRiceBar, "Crispy Rice Bar", Snacks, Nowhere, 11, 2.75f, 7.25f, 12.75f, 12, 18),
        Product(29, SnackMix, "Snack Mix", Snacks, Nowhere, 12, 3.25f, 8.2f, 14.25f, 8, 18),
        Product(30, SpicedSoda, "Spiced Soda", Drinks, Nowhere, 16, 3.5f, 9.25f, 16.25f, 12, 20),
        Product(31, StackedChips, "Stacked Chips", Snacks, Nowhere, 15, 3.75f, 9.5f, 16.5f, 8, 20),
        Product(32, ChocolateMilk, "Chocolate Milk", Drinks, Nowhere, 16, 3.75f, 9.6f, 16.75f, 10, 20),
        Product(33, MeatStick, "Meat Stick", Snacks, Nowhere, 17, 4.5f, 10.9f, 18.75f, 12, 22),
        Product(34, FitnessEnergy, "Fitness Energy", Drinks, Nowhere, 18, 4.75f, 11.4f, 19.5f, 12, 22),
        Product(35, EnergyShot, "Energy Shot", Drinks, Nowhere, 18, 5, 11.75f, 20.25f, 16, 22, forAdvert: true),
        Product(36, IceBag, "Ice Bag", Nowhere, Frozen, 19, 8, 18.75f, 32, 6, 24),
        Product(37, FishingLures, "Fishing Lures", Nowhere, Marine, 21, 20, 42.5f, 70, 8, 26),
        Product(38, Sunscreen, "Sunscreen", Nowhere, Marine, 19, 14, 30.25f, 50, 10, 24),
        Product(39, GummyFish, "Gummy Fish", Nowhere, Snacks, 19, 7, 16.5f, 28, 10, 24),
        Product(40, FishCrackers, "Fish Crackers", Nowhere, Snacks, 20, 8, 18.75f, 32, 10, 26),
        Product(41, SunflowerSeeds, "Sunflower Seeds", Nowhere, Snacks, 21, 8, 19.75f, 34, 10, 26),
        Product(42, SparklingWater, "Sparkling Water", Nowhere, Drinks, 19, 6, 14.5f, 25, 12, 24),
        Product(43, MarineSpray, "Marine Spray", Nowhere, Marine, 22, 18, 38.75f, 64, 8, 26),
        Product(44, DuctTape, "Duct Tape", Nowhere, Marine, 23, 16, 34, 56, 10, 28),

        // number, type, name, level, cost, refund, stars for placing it, delivery seconds
        Piece(45, Shelf1, "Car Care Shelf", 5, 100, 50, 4, 30),
        Piece(46, Shelf2, "Normal Shelf", 2, 60, 30, 3, 20),
        Piece(47, Shelf3, "Drinks Cooler", 4, 80, 40, 4, 30),
        Piece(48, Shelf4, "Ice Cream Freezer", 6, 150, 75, 8, 40),
        Piece(49, Furnitures.FurnitureTypes.FuelStorage, "Fuel Storage Tank", 4, 150, 75, 4, 30),
        Piece(50, GusPump, "Gas Pump", 2, 180, 0, 6, 30),
        Piece(51, StarterBeverageCooler, "Drinks Fridge", 1, 120, 0, 4, 30),
        Piece(52, Furnitures.FurnitureTypes.EvCharger, "EV Charger", 10, 1500, 0, 15, 60),
        Piece(53, SelfCheckout, "Self-Checkout", 19, 900, 0, 10, 60),

        // number, litres, level, cost per litre, first price, highest price
        Fuel(54, 25, 1, 0.8f, 1.3f, 1.6f),
        Fuel(55, 50, 3, 0.8f, 1.3f, 1.6f),
        Fuel(56, 100, 6, 0.78f, 1.3f, 1.6f),
        Fuel(57, 200, 12, 0.75f, 1.3f, 1.6f),
    ];

    static readonly Dictionary<int, OrderItemData> numbered = Items.ToDictionary(item => item.number);

    /// <summary>Any load of fuel, to read the price of a litre. It is the same for all loads.</summary>
    public static readonly OrderItemData AnyFuel = Array.Find(Items, item => item.isFuel)!;
    /// <summary>
    /// Cost of a litre in the largest load. When a tank is sold, surplus fuel is refunded at this price. A higher refund would let players
    /// make money by selling tanks.
    /// </summary>
    public static readonly float CheapestLitre = Items.Where(static item => item.isFuel).Min(static item => item.unitPurchasePrice);

    /// <summary>Null if this version of the game doesn't know the item.</summary>
    public static OrderItemData? Find(int number) => numbered.GetValueOrDefault(number);
    /// <summary>Null if the product can't be ordered.</summary>
    public static OrderItemData? Find(DeliveryItemType.ItemTypes type) => Array.Find(Items, item => item.itemType == type && type != 0);
    public static OrderItemData Find(Furnitures.FurnitureTypes type) => Array.Find(Items, item => item.furnitureType == type)!;
    public static OrderItemData? Find(string itemName) => Array.Find(Items, item => item.itemName == itemName);

    public static void LoadSalePrices()
    {
        foreach (var item in Items)
            item.LoadSalePrice();
    }

    static OrderItemData Product(int number, DeliveryItemType.ItemTypes type, string name, Aisles aisle, Aisles harbour, int level,
        float buy, float sale, float most, byte count, float seconds, bool forAdvert = false) =>
        new(number, name, level, buy, sale, most, count)
        {
            itemType = type,
            isRV = forAdvert,
            aisle = aisle,
            harbourAisle = harbour,
            deliveryTimeInSeconds = seconds,
            picture = $"products/{type}",
        };

    static OrderItemData Piece(int number, Furnitures.FurnitureTypes type, string name, int level,
        float price, float back, byte stars, float seconds) =>
        new(number, name, level, price, back, price, 1)
        {
            furnitureType = type,
            plusStarWhenPlaced = stars,
            deliveryTimeInSeconds = seconds,
            picture = $"furniture/{type}",
        };

    static OrderItemData Fuel(int number, byte litres, int level, float buy, float sale, float most) =>
        new(number, $"Fuel {litres} L", level, buy, sale, most, litres)
        {
            isFuel = true,
            fuelAmount = litres,
            limit = LitresInFourTanks / litres,
            picture = "fuel/Barrel",
        };
}

/*
 * Builds the one table of all that is for sale or on order: boxed products, furniture and loads of
 * fuel, each an OrderItemData row made by Product, Piece or Fuel. Those three set only what
 * concerns their kind and leave the other fields at their defaults, so the fields tell the kinds
 * apart. The lookups walk the table from the top and hand out the row itself, not a copy;
 * ShelfManager compares such rows to decide whether a product belongs on a shelf. LoadSalePrices
 * then has each row load its own sale price in place.
 */
using static Tollaven.Aisles;
using static Tollaven.DeliveryItemType.ItemTypes;
using static Tollaven.Furnitures.FurnitureTypes;

namespace Tollaven;

/// <summary>All that can be ordered. Saved games hold places in this list and names out of it: new rows go last, and names stay.</summary>
public static class Catalogue
{
    /// <summary>
    /// Divided by the litres of a load, it gives the limit of that fuel row. The division is
    /// between whole numbers and drops any remainder, so keep this a multiple of each load: 400 /
    /// 25 is 16, but a load of 150 would get 2.
    /// </summary>
    const int LitresInFourTanks = 400; // no station holds more

    /// <summary>
    /// Static fields are set in the order they are written, so this has to stay above AnyFuel,
    /// which searches it. The pieces in a box also bear on saved boxes: ProductBox loads the
    /// smaller of this number and the saved count, so cutting Cola from 12 to 8 shrinks a saved box
    /// of 12 to 8, while raising it adds nothing to boxes already saved.
    /// </summary>
    public static readonly OrderItemData[] Items =
    [
        // type, name, aisle, aisle of the boat market, level, price to buy, first price, highest price, pieces in a box, seconds
        Product(Chips, "Chips", Snacks, Snacks, 1, 1, 2.6f, 4.5f, 8, 10),
        Product(Coffee, "Coffee", Drinks, Nowhere, 4, 1.5f, 3.85f, 6.75f, 10, 12),
        Product(Cola, "Cola", Drinks, Drinks, 1, 1, 2.6f, 4.5f, 12, 10),
        Product(Cookies, "Cookies", Snacks, Nowhere, 1, 1.2f, 2.8f, 4.8f, 10, 10),
        Product(EnergyDrink, "Energy Drink", Drinks, Nowhere, 5, 2, 4.7f, 8, 12, 14),
        Product(MotorOil, "Motor Oil", CarCare, Nowhere, 8, 6, 12.5f, 20.25f, 6, 16),
        Product(AirFreshener, "Air Freshener", CarCare, Nowhere, 5, 2.5f, 6, 10.25f, 12, 14),
        Product(IceCream, "Ice Cream", Frozen, Frozen, 6, 2.25f, 5.4f, 9.25f, 8, 14),
        Product(LemonSoda, "Lemon Soda", Drinks, Nowhere, 3, 1.2f, 3.15f, 5.5f, 12, 12),
        Product(RootBeer, "Root Beer", Drinks, Nowhere, 8, 2, 5.6f, 10, 12, 16),
        Product(Water, "Water", Drinks, Drinks, 2, 0.8f, 2.4f, 4.4f, 12, 10),
        Product(OrangeJuice, "Orange Juice", Drinks, Nowhere, 7, 2, 5.25f, 9.25f, 10, 14),
        Product(IcedTea, "Iced Tea", Drinks, Nowhere, 9, 2.25f, 5.95f, 10.5f, 12, 16),
        Product(ChocoIceBar, "Choco Ice Bar", Frozen, Nowhere, 10, 2.75f, 6.9f, 12, 12, 16),
        Product(FruitIcePop, "Fruit Ice Pop", Frozen, Frozen, 6, 1.75f, 4.7f, 8.25f, 12, 14),
        Product(IceCreamSandwich, "Ice Cream Sandwich", Frozen, Nowhere, 13, 3.5f, 8.8f, 15.25f, 10, 18),
        Product(ChocolateBar, "Chocolate Bar", Snacks, Nowhere, 2, 1.25f, 3.05f, 5.25f, 12, 12),
        Product(PeanutButterCups, "Peanut Butter Cups", Snacks, Nowhere, 13, 3.25f, 8.4f, 14.75f, 10, 18),
        Product(Nuts, "Nuts", Snacks, Nowhere, 9, 2.75f, 6.6f, 11.25f, 10, 16),
        Product(BeefJerky, "Beef Jerky", Snacks, Nowhere, 14, 4.5f, 10.6f, 18, 10, 20),
        Product(PotatoChips, "Potato Chips", Snacks, Nowhere, 3, 1.5f, 3.65f, 6.25f, 8, 12),
        Product(BlueCola, "Blue Cola", Drinks, Nowhere, 12, 2.75f, 7.35f, 13, 12, 18),
        Product(PeanutBar, "Peanut Bar", Snacks, Nowhere, 4, 1.5f, 3.85f, 6.75f, 12, 12),
        Product(SportsDrink, "Sports Drink", Drinks, Drinks, 11, 2.75f, 7.15f, 12.5f, 12, 18),
        Product(CheeseSnacks, "Cheese Snacks", Snacks, Nowhere, 10, 2.75f, 7, 12.25f, 8, 16),
        Product(CitrusSoda, "Citrus Soda", Drinks, Nowhere, 14, 3, 8.2f, 14.5f, 12, 20),
        Product(FruitCandy, "Fruit Candy", Snacks, Nowhere, 7, 2, 5.25f, 9.25f, 10, 14),
        Product(PremiumEnergy, "Premium Energy", Drinks, Nowhere, 15, 4, 9.75f, 16.75f, 12, 20),
        Product(CrispyRiceBar, "Crispy Rice Bar", Snacks, Nowhere, 11, 2.75f, 7.25f, 12.75f, 12, 18),
        Product(SnackMix, "Snack Mix", Snacks, Nowhere, 12, 3.25f, 8.2f, 14.25f, 8, 18),
        Product(SpicedSoda, "Spiced Soda", Drinks, Nowhere, 16, 3.5f, 9.25f, 16.25f, 12, 20),
        Product(StackedChips, "Stacked Chips", Snacks, Nowhere, 15, 3.75f, 9.5f, 16.5f, 8, 20),
        Product(ChocolateMilk, "Chocolate Milk", Drinks, Nowhere, 16, 3.75f, 9.6f, 16.75f, 10, 20),
        Product(MeatStick, "Meat Stick", Snacks, Nowhere, 17, 4.5f, 10.9f, 18.75f, 12, 22),
        Product(FitnessEnergy, "Fitness Energy", Drinks, Nowhere, 18, 4.75f, 11.4f, 19.5f, 12, 22),
        Product(EnergyShot, "Energy Shot", Drinks, Nowhere, 18, 5, 11.75f, 20.25f, 16, 22, forSpot: true),
        Product(IceBag, "Ice Bag", Nowhere, Frozen, 19, 8, 18.75f, 32, 6, 24),
        Product(FishingLures, "Fishing Lures", Nowhere, Marine, 21, 20, 42.5f, 70, 8, 26),
        Product(Sunscreen, "Sunscreen", Nowhere, Marine, 19, 14, 30.25f, 50, 10, 24),
        Product(GummyFish, "Gummy Fish", Nowhere, Snacks, 19, 7, 16.5f, 28, 10, 24),
        Product(FishCrackers, "Fish Crackers", Nowhere, Snacks, 20, 8, 18.75f, 32, 10, 26),
        Product(SunflowerSeeds, "Sunflower Seeds", Nowhere, Snacks, 21, 8, 19.75f, 34, 10, 26),
        Product(SparklingWater, "Sparkling Water", Nowhere, Drinks, 19, 6, 14.5f, 25, 12, 24),
        Product(MarineSpray, "Marine Spray", Nowhere, Marine, 22, 18, 38.75f, 64, 8, 26),
        Product(DuctTape, "Duct Tape", Nowhere, Marine, 23, 16, 34, 56, 10, 28),

        // type, name, level, price, paid back, stars for placing it, seconds
        Piece(Shelf1, "Car Care Shelf", 5, 150, 75, 4, 30),
        Piece(Shelf2, "Normal Shelf", 2, 60, 30, 3, 20),
        Piece(Shelf3, "Drinks Cooler", 4, 120, 60, 4, 30),
        Piece(Shelf4, "Ice Cream Freezer", 6, 300, 150, 8, 40),
        Piece(Furnitures.FurnitureTypes.FuelStorage, "Fuel Storage Tank", 4, 150, 75, 4, 30),
        Piece(GusPump, "Gas Pump", 2, 180, 0, 6, 30),
        Piece(StarterBeverageCooler, "Drinks Fridge", 1, 120, 0, 4, 30),
        Piece(Furnitures.FurnitureTypes.EvCharger, "EV Charger", 10, 1500, 0, 15, 60),
        Piece(SelfCheckout, "Self-Checkout", 19, 900, 0, 10, 60),

        // name, litres, level, price to buy, first price, highest price
        Fuel("Fuel 25 L", 25, 1, 0.8f, 1.3f, 1.6f),
        Fuel("Fuel 50 L", 50, 3, 0.8f, 1.3f, 1.6f),
        Fuel("Fuel 100 L", 100, 6, 0.78f, 1.3f, 1.6f),
        Fuel("Fuel 200 L", 200, 12, 0.75f, 1.3f, 1.6f),
    ];

    /// <summary>A litre sells at the same price, whichever load it came in.</summary>
    public static readonly OrderItemData AnyFuel = Array.Find(Items, item => item.isFuel)!;

    /// <summary>Null for a product that nobody sells.</summary>
    public static OrderItemData? Find(DeliveryItemType.ItemTypes type) => Array.Find(Items, item => item.itemType == type && type != 0);
    /// <summary>
    /// Ask only for a type that has a Piece row: the ! merely quiets the compiler, and a search
    /// without a match still yields null.
    /// </summary>
    public static OrderItemData Find(Furnitures.FurnitureTypes type) => Array.Find(Items, item => item.furnitureType == type)!;
    /// <summary>
    /// The name must match to the letter, capitals and spaces included: "Energy Drink" is found,
    /// "energy drink" gives null. Names have to differ, as the first match wins and a second row of
    /// that name could not be reached from here.
    /// </summary>
    public static OrderItemData? Find(string itemName) => Array.Find(Items, item => item.itemName == itemName);

    /// <summary>Takes over the prices as the player left them.</summary>
    public static void LoadSalePrices()
    {
        // Furniture and all four fuel loads are asked too, not just products. AnyFuel is the same
        // object as the first fuel row, the 25 litre one, so it needs no loading of its own.
        foreach (var item in Items)
            item.LoadSalePrice();
    }

    /// <summary>
    /// The picture follows the enum member, not the name shown: EnergyDrink looks for
    /// products/EnergyDrink though it is called "Energy Drink". Renaming a member therefore means
    /// renaming its picture as well. The byte count keeps a box to 255 pieces, which ProductBox
    /// relies on when it reads a saved count as a byte.
    /// </summary>
    static OrderItemData Product(DeliveryItemType.ItemTypes type, string name, Aisles aisle, Aisles harbour, int level,
        float buy, float sale, float most, byte count, float seconds, bool forSpot = false) => new(name, level, buy, sale, most, count)
        {
            itemType = type,
            isRV = forSpot,
            aisle = aisle,
            harbourAisle = harbour,
            deliveryTimeInSeconds = seconds,
            picture = $"products/{type}",
        };

    /// <summary>
    /// What is paid back travels in the place of the sale price, and the price serves as the
    /// highest price too: the Car Care Shelf gets 150 to buy, 75 to sell and 150 at most. The count
    /// is fixed at 1.
    /// </summary>
    static OrderItemData Piece(Furnitures.FurnitureTypes type, string name, int level,
        float price, float back, byte stars, float seconds) =>
        new(name, level, price, back, price, 1)
        {
            furnitureType = type,
            plusStarWhenPlaced = stars,
            deliveryTimeInSeconds = seconds,
            picture = $"furniture/{type}",
        };

    /// <summary>
    /// The litres go in twice, as the count and as fuelAmount; being a byte, a load can't exceed
    /// 255. The limits come out as 16, 8, 4 and 2 for the four loads, 400 litres each time. No
    /// itemType is set, here or in Piece, which is why the product lookup turns down type 0:
    /// otherwise it would answer with a furniture row.
    /// </summary>
    static OrderItemData Fuel(string name, byte litres, int level, float buy, float sale, float most) =>
        new(name, level, buy, sale, most, litres)
        {
            isFuel = true,
            fuelAmount = litres,
            limit = LitresInFourTanks / litres,
            picture = "fuel/Barrel",
        };
}

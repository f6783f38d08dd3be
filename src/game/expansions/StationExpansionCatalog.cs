/*
 * Describes each business as fixed data: its id, texts, required level, price and selling points.
 * The ids come from StationExpansions, which answers by the same id whether a business is owned,
 * so an entry holds no progress of the player.
 */
namespace Tollaven;

/// <summary>The businesses around the station, in the order in which the tablet shows them.</summary>
public static class StationExpansionCatalog
{
    public sealed record Feature(string icon, string text);

    /// <summary>
    /// Features may be left out, as for the bakery; the array is then empty, not null.
    /// </summary>
    public sealed record Entry(string id, string title, int requiredLevel, float price, string description, params Feature[] features)
    {
        /// <summary>
        /// False unless an entry sets it. Entries that do have a price of 0, which therefore must
        /// not be read as free.
        /// </summary>
        public bool comingSoon { get; init; }
        /// <summary>On its card, and on the sign of its lot.</summary>
        public string image => "businesses/" + id;
    }

    /// <summary>
    /// The array order is the display order, so moving an entry moves its card.
    /// </summary>
    public static readonly Entry[] entries =
    [
        new(StationExpansions.CarWash, "Car Wash", 5, 1200, "Foam and rinse dusty cars in your own wash bay.",
            new("Drop", "Pays $18 a car"), new("Car", "Always a car in line"), new("Person", "Hire a car washer")),
        new(StationExpansions.EvCharging, "EV Charging Station", 10, 8000, "Electric cars back in, charge up and pay when full.",
            new("Bolt", "Pays $24 a charge"), new("Car", "Room for 4 chargers"), new("Person", "Hire an EV attendant")),
        new(StationExpansions.CoffeeShop, "Coffee Shop", 17, 10000, "Renovate the shop across the road and collect its rent.",
            new("Star", "12 upgrades"), new("Check", "Rent while you are away"), new("Person", "Guests and a barista")),
        new(StationExpansions.BoatMarket, "Boat Market", 19, 12000, "Boat crews come ashore to shop at your store on the quay.",
            new("Star", "Marine goods pay best"), new("Check", "Crews check out alone"), new("Person", "Hire a harbour stocker")),
        new(StationExpansions.BoatFuel, "Boat Fuel", 22, 25000, "Fill boats by the litre at your own fuel dock.",
            new("Drop", "12 to 25 litres a boat"), new("Check", "Two berths"), new("Person", "Hire a dock attendant")),
        new(StationExpansions.Bakery, "Bakery", 17, 0, "Fresh bread from the oven across the road.") { comingSoon = true },
        new(StationExpansions.ClothingStore, "Clothing Store", 17, 0, "Beachwear and souvenirs for the summer guests.")
            { comingSoon = true },
    ];

    /// <summary>
    /// Compares ids exactly, including case, and gives null for an unknown one.
    /// </summary>
    public static Entry? Find(string id) => Array.Find(entries, entry => entry.id == id);
}

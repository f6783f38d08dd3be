using Tollaven.Engine;

namespace Tollaven;

/// <summary>The businesses around the station, in the order in which the tablet shows them.</summary>
public static class StationExpansionCatalog
{
    public sealed record Feature(string icon, string text);

    public sealed record Entry(string id, string title, int requiredLevel, float price, string description, params Feature[] features)
    {
        public bool comingSoon { get; init; }
        /// <summary>The colour behind its name on the sign of its lot.</summary>
        public Colour theme { get; init; }
        /// <summary>The sign shows a band of its picture: 0 takes it from the top, 1 from the foot.</summary>
        public float signBand { get; init; } = 0.8f;
        /// <summary>The picture on its card, and on the sign of its lot.</summary>
        public string image => "businesses/" + id;
    }

    public static readonly Entry[] entries =
    [
        new(StationExpansions.CarWash, "Car Wash", 5, 1200, "Foam and rinse dusty cars in your own wash bay.",
            new("Drop", "Pays $18 a car"), new("CarWhite", "Always a car in line"), new("Person", "Hire a car washer"))
            { theme = "#1E73E8" },
        new(StationExpansions.EvCharging, "EV Charging Station", 10, 8000, "Electric cars back in, charge up and pay when full.",
            new("Bolt", "Pays $24 a charge"), new("CarWhite", "Room for 4 chargers"), new("Person", "Hire an EV attendant"))
            { theme = "#18A058" },
        new(StationExpansions.CoffeeShop, "Coffee Shop", 17, 10000, "Renovate the shop across the road and collect its rent.",
            new("StarWhite", "12 upgrades"), new("CheckWhite", "Rent while you are away"), new("Person", "Guests and a barista"))
            { theme = "#00704A", signBand = 0.55f },
        new(StationExpansions.BoatMarket, "Boat Market", 19, 12000, "Boat crews come ashore to shop at your store on the quay.",
            new("StarWhite", "Marine goods pay best"), new("CheckWhite", "Crews check out alone"), new("Person", "Hire a harbour stocker"))
            { theme = "#0E7496", signBand = 0.45f },
        new(StationExpansions.BoatFuel, "Boat Fuel", 22, 25000, "Fill boats by the litre at your own fuel dock.",
            new("Drop", "12 to 25 litres a boat"), new("CheckWhite", "Two berths"), new("Person", "Hire a dock attendant"))
            { theme = "#D62E24", signBand = 0.72f },
        new(StationExpansions.Bakery, "Bakery", 17, 0, "Fresh bread from the oven across the road.") { comingSoon = true },
        new(StationExpansions.ClothingStore, "Clothing Store", 17, 0, "Beachwear and souvenirs for the summer guests.")
            { comingSoon = true },
    ];

    public static Entry? Find(string id) => Array.Find(entries, entry => entry.id == id);
}

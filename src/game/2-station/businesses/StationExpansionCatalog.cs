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
        /// <summary>Where there is little room.</summary>
        public string shortTitle { get => field ?? title; init; }
        /// <summary>Who can be hired there.</summary>
        public WorkerData? worker { get; init; }
        /// <summary>The lessons note under this name that its worker had his first shift, which is free.</summary>
        public string? hiredFlag { get; init; }
        /// <summary>What the helper says of it; null for one that can't be bought yet.</summary>
        public HelperLines? lines { get; init; }
        /// <summary>The picture on its card, and on the sign of its lot.</summary>
        public string image => "businesses/" + id;
    }

    /// <param name="Afford">The player can afford it, and the HUD's button leads there.</param>
    /// <param name="Unlock">Beside its card on the tablet.</param>
    /// <param name="Meet">Where its worker rests.</param>
    /// <param name="Free">What the worker's free first shift brings.</param>
    public sealed record HelperLines(string Afford, Instruction Unlock, Instruction Meet = default, Instruction Free = default);

    public static readonly Entry[] entries =
    [
        new(StationExpansions.CarWash, "Car Wash", 5, 1200, "Foam and rinse dusty cars in your own wash bay.",
            new("Drop", "Pays $18 a car"), new("CarWhite", "Always a car in line"), new("Person", "Hire a car washer"))
        {
            theme = "#1E73E8",
            worker = WorkerData.Washer,
            hiredFlag = "WasherHired",
            lines = new("You can afford a car wash now. Tap the shop button to open your tablet.",
                new("UNLOCK YOUR CAR WASH", "Tap Unlock to build your car wash. Dirty cars will start coming for a wash."),
                new("MEET YOUR CAR WASHER",
                    "Your car washer rests in the lounge next to the wash bay. Walk up to the washer and tap the hand button."),
                new("YOUR CAR WASHER IS FREE",
                    "Tap FREE to hire your car washer for this shift. The washer will wash your customers' cars for you.")),
        },
        new(StationExpansions.EvCharging, "EV Charging Station", 10, 8000, "Electric cars back in, charge up and pay when full.",
            new("Bolt", "Pays $24 a charge"), new("CarWhite", "Room for 4 chargers"), new("Person", "Hire an EV attendant"))
        {
            theme = "#18A058",
            shortTitle = "EV Charging",
            worker = WorkerData.EvAttendant,
            hiredFlag = "AttendantHired",
            lines = new("You can afford an EV charging lot now. Tap the shop button to open your tablet.",
                new("UNLOCK EV CHARGING", "Tap Unlock to build your EV charging lot. Electric cars will start coming to charge."),
                new("MEET YOUR EV ATTENDANT", "Walk up to the EV attendant and tap the hand button."),
                new("YOUR EV ATTENDANT IS FREE",
                    "Tap FREE to hire your EV attendant for this shift. The attendant will plug in your electric cars for you.")),
        },
        new(StationExpansions.CoffeeShop, "Coffee Shop", 17, 10000, "Renovate the shop across the road and collect its rent.",
            new("StarWhite", "12 upgrades"), new("CheckWhite", "Rent while you are away"), new("Person", "Guests and a barista"))
        {
            theme = "#00704A",
            signBand = 0.55f,
            lines = new("You can afford a coffee shop now. Tap the shop button to open your tablet.",
                new("UNLOCK THE COFFEE SHOP", "Tap Unlock to buy the old café across the road. Do it up and rent it out.")),
        },
        new(StationExpansions.BoatMarket, "Boat Market", 19, 12000, "Boat crews come ashore to shop at your store on the quay.",
            new("StarWhite", "Marine goods pay best"), new("CheckWhite", "Crews check out alone"), new("Person", "Hire a harbour stocker"))
        {
            theme = "#0E7496",
            signBand = 0.45f,
            worker = WorkerData.HarbourStocker,
            hiredFlag = "StockerHired",
            lines = new("You can afford a boat market now. Tap the shop button to open your tablet.",
                new("UNLOCK BOAT MARKET", "Tap Unlock to build your boat market on the quay. Boat crews will start coming to shop."),
                new("MEET YOUR HARBOUR STOCKER",
                    "Your harbour stocker rests on the bench by the store. Walk up to the stocker and tap the hand button."),
                new("YOUR HARBOUR STOCKER IS FREE",
                    "Tap FREE to hire your harbour stocker for this shift. "
                    + "The stocker will carry your deliveries in and fill your shelves.")),
        },
        new(StationExpansions.BoatFuel, "Boat Fuel", 22, 25000, "Fill boats by the litre at your own fuel dock.",
            new("Drop", "12 to 25 litres a boat"), new("CheckWhite", "Two berths"), new("Person", "Hire a dock attendant"))
        {
            theme = "#D62E24",
            signBand = 0.72f,
            worker = WorkerData.DockAttendant,
            hiredFlag = "DockHired",
            lines = new("You can afford a boat fuel dock now. Tap the shop button to open your tablet.",
                new("UNLOCK BOAT FUEL", "Tap Unlock to build your fuel dock on the strait. Boats will start coming to fill up."),
                new("MEET YOUR DOCK ATTENDANT",
                    "Your dock attendant dozes on the bench outside the fuel kiosk. Walk up to the attendant and tap the hand button."),
                new("YOUR DOCK ATTENDANT IS FREE",
                    "Tap FREE to hire your dock attendant for this shift. The attendant will fill your customers' boats for you.")),
        },
        new(StationExpansions.Bakery, "Bakery", 17, 0, "Fresh bread from the oven across the road.") { comingSoon = true },
        new(StationExpansions.ClothingStore, "Clothing Store", 17, 0, "Beachwear and souvenirs for the summer guests.")
            { comingSoon = true },
    ];

    /// <summary>Null for the station's own team.</summary>
    public static Entry? WorkplaceOf(WorkerData worker)
    {
        foreach (var entry in entries)
        {
            if (entry.worker == worker)
                return entry;
        }
        return null;
    }

    public static Entry? Find(string id) => Array.Find(entries, entry => entry.id == id);
}

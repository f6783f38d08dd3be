/*
 * Lists the businesses that ExpandLesson can offer, with the helper's words for each stage. Each
 * record derives its catalogue entry, its flag and its tracking hint from its Id, so the Id ties
 * the words, the price and the remembered answer together.
 */
namespace Tollaven;

/// <summary>What the helper says of a business that the player can afford: at the HUD's button, and at its card.</summary>
sealed record ExpansionOffer(string Id, string AnalyticsName, string Afford, Instruction Unlock)
{
    /// <summary>
    /// The order is the priority: whoever can afford both the car wash and the boat market hears of
    /// the car wash first. The list must not be empty, as ExpandLesson starts out with its first
    /// entry.
    /// </summary>
    public static readonly ExpansionOffer[] All =
    [
        new(StationExpansions.CarWash, "ExpandCarWash", "You can afford a car wash now. Tap the shop button to open your tablet.",
            new("UNLOCK YOUR CAR WASH", "Tap Unlock to build your car wash. Dirty cars will start coming for a wash.")),
        new(StationExpansions.EvCharging, "ExpandEvCharging",
            "You can afford an EV charging lot now. Tap the shop button to open your tablet.",
            new("UNLOCK EV CHARGING", "Tap Unlock to build your EV charging lot. Electric cars will start coming to charge.")),
        new(StationExpansions.CoffeeShop, "ExpandCoffeeShop", "You can afford a coffee shop now. Tap the shop button to open your tablet.",
            new("UNLOCK THE COFFEE SHOP", "Tap Unlock to buy the old café across the road. Do it up and rent it out.")),
        new(StationExpansions.BoatMarket, "ExpandBoatMarket", "You can afford a boat market now. Tap the shop button to open your tablet.",
            new("UNLOCK BOAT MARKET", "Tap Unlock to build your boat market on the quay. Boat crews will start coming to shop.")),
        new(StationExpansions.BoatFuel, "ExpandBoatFuel", "You can afford a boat fuel dock now. Tap the shop button to open your tablet.",
            new("UNLOCK BOAT FUEL", "Tap Unlock to build your fuel dock on the strait. Boats will start coming to fill up.")),
    ];

    /// <summary>
    /// Looked up once, when the record is constructed. A copy made using "with" and another Id
    /// would keep the old entry, flag and hint.
    /// </summary>
    public StationExpansionCatalog.Entry Entry { get; } = StationExpansionCatalog.Find(Id)!;
    /// <summary>Remembers that the offer was taken or declined.</summary>
    public string Flag { get; } = "Expand." + Id;
    /// <summary>
    /// An Id of "X" gives the hint "expand_X" and the flag "Expand.X", so changing an Id also loses
    /// the answer remembered under it.
    /// </summary>
    public string Hint { get; } = "expand_" + Id;
}

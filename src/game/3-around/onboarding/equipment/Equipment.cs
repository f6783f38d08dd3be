using static Tollaven.Furnitures;

namespace Tollaven;

/// <summary>A piece of equipment that a lesson asks the player to buy, with the helper's instructions.</summary>
/// <param name="Name">The name as used in a sentence.</param>
/// <param name="Word">The name as used in a title.</param>
public sealed record Equipment(FurnitureTypes Type, string Name, string Word)
{
    static readonly Instruction stationTab = new("STATION EQUIPMENT", "Open the Fuel Products tab, then the Equipment tab.");

    public static readonly Equipment Pump = new(FurnitureTypes.GusPump, "gas pump", "PUMP")
    {
        Buy = new("ADD A SECOND PUMP", "Tap the market button to buy another gas pump."),
        Tab = stationTab,
        Move = new("MOVE TO THE PUMP SPACE", "Follow the marker to the space behind your first pump, closer to the road. "
            + "Move the pump into the marked area until it turns green."),
        Install = "INSTALL YOUR SECOND PUMP",
    };

    public static readonly Equipment Storage = new(FurnitureTypes.FuelStorage, "fuel storage tank", "STORAGE")
    {
        Buy = new("YOUR FUEL STORAGE IS FULL", "Tap the market button to buy a second fuel storage tank."),
        Tab = stationTab,
        Move = new("MOVE TO THE STORAGE AREA", "Carry the tank to the marker beside your first storage tank. "
            + "Use the movement control to move its preview into the storage area."),
        Install = "INSTALL YOUR SECOND STORAGE",
    };

    public static readonly Equipment Freezer = new(FurnitureTypes.Shelf4, "ice cream freezer", "FREEZER")
    {
        Buy = new("UNLOCK FROZEN PRODUCTS", $"You've reached level {Catalogue.Find(FurnitureTypes.Shelf4).levelToOrder}. "
            + "Tap the market button to buy an ice cream freezer for your frozen products."),
        Find = "FIND YOUR FREEZER DELIVERY",
        Move = new("PLACE YOUR FREEZER IN THE MARKET", "Move the ice cream freezer into a clear space inside your market. "
            + "Move or rotate it until its entire footprint turns green, then tap the place button."),
        Install = "INSTALL YOUR FREEZER",
    };

    public static readonly Equipment Shelf = new(FurnitureTypes.Shelf2, "normal shelf", "SHELF")
    {
        Buy = new("YOUR SHELF IS STOCKED",
            "Every shelf has products. Tap the market button to buy a second normal shelf for more products."),
        HowToUnpack = "Tap the highlighted open-box button to unpack your shelf. "
            + "Then follow the exclamation mark to the space by the market wall.",
        Move = new("PLACE YOUR SECOND SHELF BY THE WALL",
            "Follow the exclamation mark to the gap between your stocked shelf and the drinks fridge. "
            + "Move or rotate the shelf until it turns green, then tap PLACE."),
    };

    public static readonly Equipment Charger = new(FurnitureTypes.EvCharger, "EV charger", "CHARGER")
    {
        Buy = new("ADD AN EV CHARGER", "Tap the shop button to buy another EV charger for your charging lot."),
        Tab = new("EV CHARGING", "Open the EV Charging tab to find the EV charger."),
        HowToUnpack = "Tap the highlighted open-box button to unpack your charger. Then follow the marker to a free charging bay.",
        Move = new("MOVE TO A CHARGING BAY",
            "Follow the marker to a free charging bay. Move the charger into the marked area until it turns green."),
        Install = "INSTALL YOUR EV CHARGER",
    };

    public OrderItemData Data { get; } = Catalogue.Find(Type);

    // The helper's instructions, in the order in which they are shown.
    public required Instruction Buy { get; init; }
    public Instruction Tab { get; init; } = new("MARKET FURNITURE", $"Open the Furniture tab to find the {Name}.");
    public string Add { get; } = $"Add one {Name} to your cart.";
    public string Pay { get; } = $"Tap checkout to buy your {Name}.";
    public string Hurry { get; } = $"Wait for your {Name} box, or tap the energy button to bring it sooner.";
    public string Await { get; } = $"Wait for your {Name} box to arrive at the delivery point.";
    public string Find { get; init; } = "FIND YOUR DELIVERY BOX";
    public string Arrived { get; } = $"Your {Name} has arrived. Follow the marker to its box and look at it.";
    public string PickUp { get; } = $"PICK UP YOUR {Word}";
    public string Unpack { get; } = $"UNPACK YOUR {Word}";
    public string HowToUnpack { get; init; } =
        "Tap the highlighted open-box button to unpack it. Then follow the marker to its installation area.";
    public required Instruction Move { get; init; }
    /// <summary>The title while the outline is green. If null, the instruction in <see cref="Move"/> stays.</summary>
    public string? Install { get; init; }
}

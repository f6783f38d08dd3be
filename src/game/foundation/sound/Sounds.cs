/*
 * Keeps the game's sounds as shared entries, grouped by where they are heard, each with a clip, a
 * volume and, for some, a Near and a Far. Several entries use one clip at different volumes, so a
 * new file for a clip is heard in all of them, while a new number touches one entry alone.
 */
namespace Tollaven;

/// <summary>All that is heard, and how loud beside each other.</summary>
public static class Sounds
{
    public static readonly Sound[] backgroundMusics = [new("stationDay", 0.5f), new("stationNight", 0.5f)];

    public static readonly Sound getMoney = new("getMoney");
    public static readonly Sound coin = new("coin");
    /// <summary>
    /// Coins that land share the clip of coin at 0.23, and the last one is about twice as loud at
    /// 0.45, so that it stands out.
    /// </summary>
    public static readonly Sound coinLands = new("coin", 0.23f);
    public static readonly Sound lastCoinLands = new("coin", 0.45f);
    public static readonly Sound cash = new("cash");
    public static readonly Sound moneyCollectFromCustomer = new("moneyCollectFromCustomer");
    public static readonly Sound purchase = new("purchase");

    public static readonly Sound uiClick = new("uiClick");
    public static readonly Sound keypad = new("keypad");
    public static readonly Sound furniturePlaced = new("furniturePlaced");
    public static readonly Sound orderDeliveredSound = new("orderDeliveredSound");
    public static readonly Sound harbourDeliveredSound = new("harbourDeliveredSound", 0.65f);

    public static readonly Sound dayEnd = new("dayEnd", 0.6f);
    public static readonly Sound dayStart = new("dayStart", 0.6f);
    public static readonly Sound counting = new("tick", 0.3f);
    /// <summary>
    /// The coin clip once more, quieter than a landing coin.
    /// </summary>
    public static readonly Sound counted = new("coin", 0.19f);
    public static readonly Sound gift = new("gift", 0.7f);
    public static readonly Sound levelUp = new("levelUp", 0.7f);
    public static readonly Sound star = new("star", 0.5f);

    // the market
    public static readonly Sound marketEntranceBell = new("marketEntranceBell", 0.16f, Near: 2.5f, Far: 14);
    public static readonly Sound marketDoor = new("doorSlide", 0.4f);
    /// <summary>
    /// CabinetDoorOpener plays this clip by its name with a 0.25 of its own, so a change here does
    /// not reach the cooler's panes.
    /// </summary>
    public static readonly Sound coolerDoor = new("doorSlide", 0.25f);
    public static readonly Sound boxPickUp = new("boxPickUp", 0.8f);
    public static readonly Sound boxOpen = new("boxOpen", 0.7f);
    public static readonly Sound boxClose = new("boxClose", 0.7f);
    public static readonly Sound boxSetDown = new("boxDrop", 0.6f);
    /// <summary>
    /// The same clip as setting a box down, at 0.8 instead of 0.6.
    /// </summary>
    public static readonly Sound boxInBin = new("boxDrop", 0.8f);
    public static readonly Sound boxThrown = new("whoosh", 0.5f);
    public static readonly Sound boxTossedAway = new("whoosh", 0.35f);
    public static readonly Sound productOnShelf = new("productPlaced", 0.7f);
    public static readonly Sound brush = new("brush", 0.6f);

    // at a counter
    public static readonly Sound productOnCounter = new("productPlaced", 0.3f);
    public static readonly Sound scanner = new("scanBeep", 0.6f);
    public static readonly Sound cardReader = new("scanBeep", 0.5f);
    public static readonly Sound drawerOpen = new("drawerOpen", 0.45f);
    public static readonly Sound drawerClose = new("drawerClose", 0.45f);
    public static readonly Sound tipCoin = new("tipCoin", 0.5f);
    public static readonly Sound paymentChime = new("paymentChime", 0.2f, Far: 14);
    /// <summary>
    /// The two numbers after the volume are given by position, so they depend on the order of
    /// Sound's parameters; all three entries must stay alike to be heard alike.
    /// </summary>
    public static readonly Sound[] grumbles = [new("grumble1", 0.28f, 2.5f, 10), new("grumble2", 0.28f, 2.5f, 10), new("grumble3", 0.28f, 2.5f, 10)];

    // the forecourt
    public static readonly Sound engine = new("engineDrive", 0.35f, Near: 3);
    /// <summary>
    /// Borrows the nozzle's click at half its volume: 0.3 against 0.6.
    /// </summary>
    public static readonly Sound carDoorOpen = new("nozzleClick", 0.3f);
    public static readonly Sound carDoorShut = new("carDoor", 0.5f);
    public static readonly Sound nozzle = new("nozzleClick", 0.6f);
    public static readonly Sound fuelFlow = new("fuelFlow", 0.6f);
    /// <summary>
    /// Shares its clip with shortHorn, but at half the volume and with a Near of its own.
    /// </summary>
    public static readonly Sound hornForService = new("carHornShort", 0.25f, Near: 3);
    public static readonly Sound longHorn = new("carHorn", 0.5f);
    public static readonly Sound shortHorn = new("carHornShort", 0.5f);
}

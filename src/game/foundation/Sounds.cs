/*
 * Pairs clip names with volumes in one shared table, so that a sound's loudness is set here and
 * not where it is played. The volume belongs to the entry and not to the clip, so one clip can
 * stand in several entries; without a number it is 1.
 */
namespace Tollaven;

/// <summary>A file of the sounds folder, and how loud it is heard.</summary>
public sealed record Sound(string Clip, float Volume = 1);

/// <summary>What the player hears without a place of its own.</summary>
public static class Sounds
{
    /// <summary>
    /// Day comes first, night second. The readonly keeps the array in place, but not its elements.
    /// </summary>
    public static readonly Sound[] backgroundMusics = [new("stationDay", 0.5f), new("stationNight", 0.5f)];

    public static readonly Sound getMoney = new("getMoney");
    public static readonly Sound coin = new("coin");
    public static readonly Sound cash = new("cash");
    public static readonly Sound moneyCollectFromCustomer = new("moneyCollectFromCustomer");
    public static readonly Sound purchase = new("purchase");

    public static readonly Sound uiClick = new("uiClick");
    public static readonly Sound error = new("error");
    public static readonly Sound keypad = new("keypad");
    public static readonly Sound furniturePlaced = new("furniturePlaced");
    public static readonly Sound orderDeliveredSound = new("orderDeliveredSound");
    public static readonly Sound harbourDeliveredSound = new("harbourDeliveredSound", 0.65f);

    public static readonly Sound dayEnd = new("dayEnd", 0.6f);
    public static readonly Sound dayStart = new("dayStart", 0.6f);
    public static readonly Sound counting = new("tick", 0.3f);
    /// <summary>
    /// The clip of coin at 0.19 instead of 1, so replacing that file changes both.
    /// </summary>
    public static readonly Sound counted = new("coin", 0.19f);
    public static readonly Sound gift = new("gift", 0.7f);
    public static readonly Sound levelUp = new("levelUp", 0.7f);
    public static readonly Sound star = new("star", 0.5f);

    // heard from where they happen
    public static readonly Sound marketEntranceBell = new("marketEntranceBell", 0.16f);
    public static readonly Sound horn = new("carHornShort", 0.25f);
    /// <summary>
    /// All three have the same volume, so whichever is picked is equally loud.
    /// </summary>
    public static readonly Sound[] grumbles = [new("grumble1", 0.28f), new("grumble2", 0.28f), new("grumble3", 0.28f)];
    public static readonly Sound paymentChime = new("paymentChime", 0.2f);
}

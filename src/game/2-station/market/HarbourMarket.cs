using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's second shop, on the quay: its orders, its goods and its furniture. There is none until it is bought.</summary>
public sealed class HarbourMarket(OrderManager orders, StoreSlots slots) : Singleton<HarbourMarket>
{
    public const string ShelfId = "harbour_shelf", FreezerId = "harbour_freezer";
    /// <summary>The quay with its piers, and the pavement where deliveries arrive, with some room around it.</summary>
    public static readonly Box Ground = new(new(-16, -1, 23), new(22, 3, 56));

    public readonly StoreSlots slots = slots;
    readonly OrderManager orders = orders;

    public static OrderManager? Orders => Active?.orders;
    public static MarketStock Stock => The.Shops.harbour;

    /// <summary>A cabinet that stands there is the boat market's, and so is a box that lies there.</summary>
    public static bool Serves(Vector3 place) => Ground.Holds(place.Flat(0));
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The boat market, the player's second shop, with its own orders, goods and furniture. It only exists once it is bought.
/// </summary>
public sealed class HarbourMarket(OrderManager orders, StoreSlots slots) : Singleton<HarbourMarket>
{
    public const string ShelfId = "harbour_shelf", FreezerId = "harbour_freezer";
    /// <summary>The quay with its piers and the pavement where deliveries arrive, with some space around them.</summary>
    public static readonly Box Ground = new(new(-16, -1, 23), new(22, 3, 56));

    public readonly StoreSlots slots = slots;
    readonly OrderManager orders = orders;

    public static OrderManager? Orders => Active?.orders;
    public static MarketStock Stock => The.Shops.harbour;

    /// <summary>True if a cabinet or a box at this place belongs to the boat market.</summary>
    public static bool Serves(Vector3 place) => Ground.Contains(place.Flat(0));
}

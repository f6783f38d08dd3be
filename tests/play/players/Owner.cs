using Tollaven.Engine;
using static Tollaven.Furnitures;

namespace Tollaven.Play;

/// <summary>
/// The average player, for whom prices and levels are balanced. They follow lessons like the <see cref="Newcomer"/> and work like the
/// <see cref="Shopkeeper"/>, both at the speed of a person. Each morning, they decide how to spend cash and energy.
/// </summary>
public sealed class Owner(Visitor visitor)
{
    const double LooksAround = 1.5; // seconds after each job
    const int EnergyKept = 4, DaysBetweenStars = 6;

    /// <summary>Sorted by how much they earn, the most first.</summary>
    static readonly string[] team =
    [
        "Worker_Fueler", "Worker_EvCharger", "Worker_Fueler_1", "Worker_DockAttendant", "Worker_CarWasher", "Worker_Cashier",
        "Worker_HarbourStocker", "Worker_Stocker",
    ];

    readonly Newcomer newcomer = new(visitor) { Reads = 6 };
    readonly Shopkeeper shopkeeper = new(visitor) { Hesitates = 0.8 };
    Queue<Action> errands = [];
    int plannedDay = 1, renovatedDay;

    /// <summary>The cash that isn't needed to buy goods and fuel.</summary>
    static float SpareCash => (float)The.Cash.currencyAmount - 40 - 8 * The.Stars.level;

    static StationExpansionCatalog.Entry? NextBusiness => Array.Find(StationExpansionCatalog.entries,
        entry => StationExpansions.StateOf(entry, The.Stars.level) == StationExpansions.State.Ready);

    public void DoNext()
    {
        if (plannedDay != The.Day.day)
        {
            plannedDay = The.Day.day;
            errands = new([Invest, Invest, Hire, RaiseAPrice, Renovate, Gamble]); // people buy only a few things each morning
        }

        if (Newcomer.IsGuided)
            newcomer.Follow();
        else if (shopkeeper.FinishCurrentJob())
            return;
        else if (errands.TryDequeue(out var errand))
            errand();
        else if (The.Day.JobsDone)
        {
            visitor.Tap("N");
            visitor.Wait(4);
        }
        else
            visitor.Wait(shopkeeper.DoNext() ? LooksAround : 0.5);
    }

    /// <summary>
    /// Buys the next business if there is enough cash. Otherwise, buys the cheapest useful piece of furniture that doesn't delay the
    /// business too much.
    /// </summary>
    void Invest()
    {
        var business = NextBusiness;
        if (business?.price <= SpareCash)
        {
            shopkeeper.Buy(business);
            return;
        }
        var piece = Catalogue.Items.Where(item => item.furnitureType is { } type && item.levelToOrder <= The.Stars.level
                && item.BoxPrice <= SpareCash && !(item.BoxPrice > business?.price / (StationCapacity.IsStoreType(type) ? 4 : 2))
                && IsUseful(item) && !StationCapacity.IsFull(item))
            .MinBy(item => item.furnitureType == FurnitureTypes.GusPump && ActiveSet<Pump>.Count() == 1 ? 0 : item.BoxPrice);
        if (piece != null)
            shopkeeper.Buy([piece], atHarbour: piece.furnitureType == FurnitureTypes.SelfCheckout);
    }

    /// <summary>
    /// A cabinet is useful while there are more products for it than boards. Nothing is useful while another one like it is on its way.
    /// </summary>
    static bool IsUseful(OrderItemData piece)
    {
        if (The.Orders.orderManager.HasPendingOrder(piece) || ActiveSet<FurnitureBox>.Count(box => box.data == piece) > 0)
            return false;
        return piece.furnitureType switch
        {
            FurnitureTypes.Shelf1 => LacksBoards(Aisles.CarCare),
            FurnitureTypes.Shelf2 => LacksBoards(Aisles.Snacks),
            FurnitureTypes.Shelf3 => LacksBoards(Aisles.Drinks),
            FurnitureTypes.Shelf4 => LacksBoards(Aisles.Frozen),
            FurnitureTypes.StarterBeverageCooler => false,
            FurnitureTypes.EvCharger => StationExpansions.IsOwned(ChargingArea.Id),
            FurnitureTypes.SelfCheckout => StationExpansions.IsOwned(HarbourArea.Id),
            _ => true,
        };
    }

    static bool LacksBoards(Aisles aisle) => Catalogue.Items.Count(item => item.aisle == aisle && item.levelToOrder <= The.Stars.level)
        > ActiveSet<Cabinet>.Snapshot([]).Where(cabinet => !cabinet.IsAtHarbour && cabinet.orderItemDatasForShelves[0].aisle == aisle)
            .Sum(cabinet => cabinet.shelves.Count);

    /// <summary>
    /// Hires the workers for whom there is work, until the energy runs out. Then saves up for the next one, instead of hiring a cheaper one
    /// who earns less.
    /// </summary>
    public void Hire()
    {
        if (The.StaffRoomDoor.IsLocked)
            return;
        foreach (var name in team)
        {
            if (Worker.Named(name) is not { state: WorkerState.OnStart, IsOnDuty: false } sleeper
                || sleeper.workerData == FuelWorker.Second && !The.Station.gasServicePointSecond.Node.IsActive)
                continue;
            if (The.Energy.currencyAmount - sleeper.workerData.energy < EnergyKept || Newcomer.IsGuided)
                return;
            shopkeeper.Hire(sleeper);
        }
    }

    /// <summary>Raises the price of fuel first, then that of the product on the shelves that gains most.</summary>
    void RaiseAPrice()
    {
        var item = ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves).Select(shelf => shelf.data)
            .OfType<OrderItemData>().OrderByDescending(item => item.maxUnitSalePrice - item.unitSalePrice).Prepend(Catalogue.AnyFuel)
            .FirstOrDefault(item => item.unitSalePrice < item.maxUnitSalePrice
                && The.Energy.currencyAmount - ProductSettings.EnergyCost(item, item.maxUnitSalePrice) >= EnergyKept);
        if (item != null && The.Day.day >= 6) // new players need some days to find out what energy is good for
            shopkeeper.RaisePrice(item);
    }

    /// <summary>
    /// Buys the cheapest star of the rented shops. Until all businesses are bought, there are some days between two stars, except for those
    /// that open a shop.
    /// </summary>
    void Renovate()
    {
        var shop = ShopRenovation.All.Where(each => each is { IsOwned: true, Complete: false }).MinBy(each => each.PriceOf(each.Next));
        var saves = Array.Exists(StationExpansionCatalog.entries, entry => !StationExpansions.IsOwned(entry.id));
        if (shop == null || shop.PriceOf(shop.Next) > SpareCash
            || saves && shop.IsOpen && The.Day.day < renovatedDay + DaysBetweenStars)
            return;
        var stars = shop.Stars;
        shopkeeper.Renovate(shop);
        if (shop.Stars > stars)
            renovatedDay = The.Day.day;
    }

    void Gamble()
    {
        if (Gambler.Chips >= 1000)
            new Gambler(visitor).Visit();
    }
}

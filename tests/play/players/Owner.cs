using Tollaven.Engine;
using static Tollaven.Furnitures;

namespace Tollaven.Play;

/// <summary>
/// The average player, whom prices and levels are made for. He follows lessons as the <see cref="Newcomer"/> and works as the
/// <see cref="Shopkeeper"/>, both at a person's pace. Each morning he decides what his cash and his energy are for.
/// </summary>
public sealed class Owner(Visitor visitor)
{
    const double LooksAround = 1.5; // after each job
    const int EnergyKept = 4;

    /// <summary>Those who earn most first.</summary>
    static readonly string[] team =
    [
        "Worker_Fueler", "Worker_EvCharger", "Worker_Fueler_1", "Worker_DockAttendant", "Worker_CarWasher", "Worker_Cashier",
        "Worker_HarbourStocker", "Worker_Stocker",
    ];

    readonly Newcomer pupil = new(visitor) { Reads = 6 };
    readonly Shopkeeper keeper = new(visitor) { Hesitates = 0.8 };
    Queue<Action> errands = [];
    int plannedDay = 1;

    /// <summary>What he would not miss when shelves and tanks run low.</summary>
    static float SpareCash => (float)The.Cash.currencyAmount - 40 - 8 * The.Stars.level;

    static StationExpansionCatalog.Entry? NextBusiness => Array.Find(StationExpansionCatalog.entries,
        entry => StationExpansions.StateOf(entry, The.Stars.level) == StationExpansions.State.Ready);

    public void DoNext()
    {
        if (plannedDay != The.Day.day)
        {
            plannedDay = The.Day.day;
            errands = new([Invest, Invest, Hire, RaiseAPrice, Renovate, Gamble]); // nobody furnishes a station in one morning
        }

        if (Newcomer.IsLed)
            pupil.Follow();
        else if (keeper.FinishWhatIsBegun())
            return;
        else if (errands.TryDequeue(out var errand))
            errand();
        else if (The.Day.JobsDone)
        {
            visitor.Tap("N");
            visitor.Wait(4);
        }
        else
            visitor.Wait(keeper.DoNext() ? LooksAround : 0.5);
    }

    /// <summary>The next business if he can pay it, else the cheapest useful piece that does not set him back too far on the way.</summary>
    void Invest()
    {
        var dream = NextBusiness;
        if (dream?.price <= SpareCash)
        {
            keeper.Buy(dream);
            return;
        }
        var wish = Catalogue.Items.Where(item => item.furnitureType is { } type && item.levelToOrder <= The.Stars.level
                && item.BoxPrice <= SpareCash && !(item.BoxPrice > dream?.price / (StationCapacity.IsStoreType(type) ? 4 : 2))
                && IsUseful(item) && !StationCapacity.IsFull(item))
            .MinBy(item => item.furnitureType == FurnitureTypes.GusPump && ActiveSet<Pump>.Count() == 1 ? 0 : item.BoxPrice);
        if (wish != null)
            keeper.Buy([wish], atHarbour: wish.furnitureType == FurnitureTypes.SelfCheckout);
    }

    /// <summary>A cabinet, while its aisle has more products than boards. Never two of a kind at once.</summary>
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

    /// <summary>Whoever he has the work and the energy for.</summary>
    public void Hire()
    {
        if (The.StaffRoomDoor.IsLocked)
            return;
        foreach (var name in team)
        {
            if (Worker.Named(name) is { state: WorkerState.OnStart, IsOnDuty: false } sleeper
                && (sleeper.workerData != FuelWorker.Second || The.Station.gasServicePointSecond.Node.IsActive)
                && The.Energy.currencyAmount - sleeper.workerData.energy >= EnergyKept && !Newcomer.IsLed)
                keeper.Hire(sleeper);
        }
    }

    /// <summary>Fuel first, then the product on his shelves that gains most.</summary>
    void RaiseAPrice()
    {
        var item = ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves).Select(shelf => shelf.data)
            .OfType<OrderItemData>().OrderByDescending(item => item.maxUnitSalePrice - item.unitSalePrice).Prepend(Catalogue.AnyFuel)
            .FirstOrDefault(item => item.unitSalePrice < item.maxUnitSalePrice
                && The.Energy.currencyAmount - ProductSettings.EnergyCost(item, item.maxUnitSalePrice) >= EnergyKept);
        if (item != null && The.Day.day >= 6) // it takes him some days to find out what energy is good for
            keeper.RaisePrice(item);
    }

    /// <summary>Once the café is open, slowly while there is a business left to save for.</summary>
    void Renovate()
    {
        if (!StationExpansions.IsOwned(CoffeeShopArea.Id) || CoffeeShopRenovation.Active is not { Complete: false } shop)
            return;
        var saves = shop.CafeOpen && !StationExpansions.IsOwned(StraitArea.Id);
        if (shop.PriceOf(shop.Next) <= SpareCash * (saves ? 0.3f : 1))
            keeper.Renovate(shop);
    }

    void Gamble()
    {
        if (Gambler.Chips >= 1000)
            new Gambler(visitor).Visit();
    }
}

using System.Globalization;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven;

/// <summary>All tasks, with their targets and gifts. Saved games know the tasks of a day or a week by their position in its list.</summary>
public static class TaskTable
{
    /// <summary>A list of tasks for each day. Their gifts are stars. The last list repeats.</summary>
    public static readonly GameTaskData[][] Days =
    [
        [new(FillVehicle, 12, 5), new(RestockShelf, 60, 5), new(CashRegister, 400, 6), new(PlaceStationFurniture, 2, 6)],
        [new(FillVehicle, 25, 8), new(OrderFromShop, 10, 6), new(CashRegister, 1000, 8), new(CleanStation, 12, 6), new(HireWorker, 1, 6)],
        [new(FillVehicle, 30, 10), new(RestockShelf, 80, 8), new(CashRegister, 1500, 10), new(OrderFuel, 3, 6), new(HireWorker, 2, 8)],
        [
            new(FillVehicle, 35, 12), new(OrderFromShop, 6, 8), new(CashRegister, 2000, 12),
            new(CleanStation, 16, 8), new(HireWorker, 2, 8),
        ],
        [new(FillVehicle, 40, 14), new(RestockShelf, 70, 10), new(CashRegister, 2500, 14), new(OrderFuel, 3, 8), new(HireWorker, 3, 10)],
        [
            new(FillVehicle, 45, 16), new(OrderFromShop, 8, 10), new(CashRegister, 3000, 16),
            new(CleanStation, 10, 10), new(HireWorker, 3, 10),
        ],
        [new(FillVehicle, 50, 20), new(RestockShelf, 70, 12), new(CashRegister, 3000, 20), new(OrderFuel, 2, 10), new(HireWorker, 4, 12)],
    ];

    /// <summary>A list of tasks for each week. Their gifts are energy. The last list repeats.</summary>
    public static readonly GameTaskData[][] Weeks =
    [
        [new(FillVehicle, 200, 20), new(RestockShelf, 500, 15), new(CashRegister, 8000, 20), new(EnterGame, 3, 15), new(LevelUp, 8, 20)],
        [new(FillVehicle, 400, 25), new(OrderFromShop, 50, 20), new(CashRegister, 20000, 25), new(EnterGame, 4, 20), new(LevelUp, 3, 20)],
        [
            new(FillVehicle, 500, 30), new(RestockShelf, 500, 20), new(CashRegister, 30000, 30),
            new(EnterGame, 5, 25), new(CleanStation, 150, 20),
        ],
        [new(FillVehicle, 600, 35), new(OrderFuel, 15, 25), new(CashRegister, 40000, 35), new(EnterGame, 5, 25), new(HireWorker, 30, 30)],
    ];

    /// <summary>The casino's tasks, the same every day. Their gifts are chips.</summary>
    public static readonly GameTaskData[] Casino =
    [
        new(CasinoSlotSpin, 5, 25),
        new(CasinoSlotWin, 3, 50),
        new(CasinoRouletteSpin, 3, 25),
        new(CasinoRouletteWin, 2, 50),
        new(CasinoBlackjackHand, 3, 25),
        new(CasinoBlackjackWin, 2, 75),
    ];

    static readonly Dictionary<GameTaskTypes.TaskType, (string Icon, string Words, string? One)> kinds = new()
    {
        [FillVehicle] = ("Fuel", "Fill {0} vehicles", null),
        [RestockShelf] = ("BoxPlace", "Put {0} products on your shelves", null),
        [CashRegister] = ("Register", "Earn ${0:N0} from customers", null),
        [PlaceStationFurniture] = ("Furniture", "Place {0} pieces of furniture", null),
        [OrderFromShop] = ("Cart", "Order {0} boxes", null),
        [CleanStation] = ("Brush", "Scrub {0} dirty spots", null),
        [HireWorker] = ("HireWorker", "Hire {0} workers", "Hire a worker"),
        [OrderFuel] = ("Truck", "Order fuel {0} times", null),
        [EnterGame] = ("Calendar", "Open your station on {0} days", null),
        [LevelUp] = ("LevelStar", "Gain {0} levels", null),
        [CasinoSlotSpin] = ("SlotMachine", "Spin the slots {0} times", null),
        [CasinoSlotWin] = ("SlotMachine", "Win {0} slot spins", null),
        [CasinoRouletteSpin] = ("Roulette", "Spin the roulette wheel {0} times", null),
        [CasinoRouletteWin] = ("Roulette", "Win {0} roulette spins", null),
        [CasinoBlackjackHand] = ("Blackjack", "Play {0} blackjack hands", null),
        [CasinoBlackjackWin] = ("Blackjack", "Win {0} blackjack hands", null),
    };

    public static string IconOf(GameTaskTypes.TaskType type) => kinds[type].Icon;

    public static string Describe(GameTaskTypes.TaskType type, int target) =>
        (target == 1 ? kinds[type].One : null) ?? string.Format(CultureInfo.InvariantCulture, kinds[type].Words, target);
}

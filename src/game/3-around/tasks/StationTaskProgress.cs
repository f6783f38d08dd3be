using System.Globalization;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven;

/// <summary>Adds progress to the tasks. It listens to the station's deeds, and the casino calls it directly.</summary>
public static class StationTaskProgress
{
    const string VisitDayKey = "StationTaskVisitDay";

    public static void Listen()
    {
        Count<LevelReached>(LevelUp);
        Count<WorkerHired>(HireWorker);
        Count<GoodsOrdered>(OrderFromShop);
        Count<FuelOrdered>(OrderFuel);
        Count<ShelfRestocked>(RestockShelf);
        Count<VehicleFilled>(FillVehicle);
        Count<FurniturePlaced>(PlaceStationFurniture);
        Count<DirtCleaned>(CleanStation);
        Deeds.Hear<CurrencyFlowed>(flow =>
        {
            if (flow is { Currency: Currency.Cash, Source: "customer_payment" })
                RecordIncome(flow.Amount);
        });
    }

    static void Count<T>(GameTaskTypes.TaskType type) where T : struct => Deeds.Hear<T>(_ => Record(type, 1));

    public static void Record(GameTaskTypes.TaskType type, int amount)
    {
        if (amount > 0)
            SimulationSceneComponents.Active?.gameTaskManager.UpdateTasks(type, amount);
    }

    /// <summary>Records what a customer paid. Tasks count it in cents.</summary>
    public static void RecordIncome(double amount) =>
        Record(CashRegister, (int)Math.Min(Money.Cents(amount), int.MaxValue));

    /// <summary>Counts the first visit of each day. Days are those of the computer's calendar.</summary>
    public static void RecordDailyVisit()
    {
        var today = Game.App.Calendar.Local.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (SimulationSceneComponents.Active == null || !GameTaskManager.StationTasksUnlocked || Game.Store.Get(VisitDayKey, "") == today)
            return;
        Game.Store.Set(VisitDayKey, today);
        Record(EnterGame, 1);
    }
}

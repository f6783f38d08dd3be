using Tollaven.Engine;
using static Tollaven.StationExpansionOnboarding;

namespace Tollaven;

/// <summary>The saved progress of the lessons about new equipment, and the rules that they change in the rest of the game.</summary>
public static class EquipmentLessons
{
    const string Prefix = "StationExpansion.v1.";

    internal static readonly LessonFlags flags = new(Prefix);
    static readonly string[] goals = ["StaffUnlocked", "FuelerHired", "PumpPlaced", "StoragePlaced", "FreezerPlaced", "ShelfPlaced"];

    public static bool FirstFuelerHired => flags.Saved("FuelerHired");
    public static bool SecondPumpPlaced => flags.Saved("PumpPlaced");
    public static bool StaffRoomUnlocked => flags.Saved("StaffUnlocked");

    /// <summary>
    /// Called before the station is built. If a saved game is from before these lessons existed and its first day is over, skips them.
    /// </summary>
    public static void SetUp(Store store)
    {
        if (store.Has(flags.Key("Initialized")))
            return;
        store.Set(flags.Key("Initialized"), 1);
        if (store.Get(SimulationOnboarding.SaveKey, 0) >= StationOnboardingStep.Order.Length)
            SaveCompleted(store);
    }

    /// <summary>Marks these lessons as finished, including the shelf's.</summary>
    public static void SaveCompleted(Store store)
    {
        foreach (var goal in goals)
            store.Set(flags.Key(goal), 1);
        store.Set(flags.Key("Lesson"), (int)Lesson.None);
    }

    /// <summary>Lets the lessons start again, except for equipment that the station already has.</summary>
    public static void Forget(Store store)
    {
        foreach (var name in (string[])[.. goals, "Lesson", "FuelerDelay", "StorageFull", "ShelfStarted"])
            store.Delete(flags.Key(name));
    }

    public static void UnlockStaffRoom()
    {
        if (StaffRoomUnlocked)
            return;
        flags.Save("StaffUnlocked");
        The.StaffRoomDoor.Unlock(animate: true);
    }

    public static void TakeHolds()
    {
        PlacementArea.Held.While(static area => !AllowsPumpPlacement(area));
        // The first attendant's first shift is free, and so is the first shift at each business.
        Worker.FirstIsFree.While(static worker =>
            worker.workerData == FuelWorker.First && !FirstFuelerHired || StationServiceOnboarding.HiresFree(worker));
    }

    /// <summary>Saves that the first attendant was hired, in the batch that saves the hire itself.</summary>
    public static void Listen() => Deeds.Hear<WorkerHired>(hired =>
    {
        if (hired.Worker.workerData == FuelWorker.First)
            flags.Save("FuelerHired");
    });

    public static void RecordFullFuelStorage() => flags.Save("StorageFull");

    /// <summary>While the helper asks for a second pump, returns false for all bays except the one meant for it.</summary>
    static bool AllowsPumpPlacement(PlacementArea area) => area.areaType != PlacementArea.AreaTypes.Station
        || The.Lessons.Current is not StationExpansionOnboarding { lesson: Lesson.Pump } guide || area == guide.PumpArea;
}

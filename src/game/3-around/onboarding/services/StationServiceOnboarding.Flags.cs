using Tollaven.Engine;

namespace Tollaven;

// What is noted of the businesses, each in the write that saves the deed. After a restart, a lesson finds its stage from these alone.
public sealed partial class StationServiceOnboarding
{
    const string Prefix = "StationService.v1.";
    public const string CarWashWashed = "CarWashWashed", EvPlugged = "EvPlugged", BoatFilled = "BoatFilled";
    public const string MarketOrdered = "MarketOrdered", MarketCashAdded = "MarketCashAdded";
    public const string CarWashDone = "CarWashDone", EvDone = "EvDone", BoatDone = "BoatDone", MarketDone = "MarketDone";
    public const string CoffeeDone = "CoffeeDone", RentDone = "RentDone";

    static readonly string[] doneFlags = [CarWashDone, EvDone, BoatDone, MarketDone, CoffeeDone, RentDone];

    public static LessonFlags Flags { get; } = new(Prefix);
    static IEnumerable<string> Milestones =>
        doneFlags.Concat(StationExpansionCatalog.entries.Select(business => business.hiredFlag).OfType<string>());

    public static void Listen()
    {
        Deeds.Hear<CarWashed>(_ => Flags.Save(CarWashWashed));
        Deeds.Hear<CarPlugged>(_ => Flags.Save(EvPlugged));
        Deeds.Hear<BoatFuelled>(_ => Flags.Save(BoatFilled));
        Deeds.Hear<HarbourOrdered>(_ => RecordHarbourOrder());
        Deeds.Hear<RentTaken>(_ => Flags.Save(RentDone));
        Deeds.Hear<WorkerHired>(hired => RecordHire(hired.Worker));
    }

    public static void RecordHarbourOrder() => Flags.Save(MarketOrdered);

    public static void RecordHire(Worker worker)
    {
        if (StationExpansionCatalog.WorkplaceOf(worker.workerData) is { hiredFlag: { } flag })
            Flags.Save(flag);
    }

    /// <summary>The first shift at each business costs no energy.</summary>
    public static bool HiresFree(Worker worker) =>
        StationExpansionCatalog.WorkplaceOf(worker.workerData) is { hiredFlag: { } flag }
        && !Flags.Saved(flag) && !worker.shift.IsWorkerIAPBought;

    public static void SaveCompleted(Store store)
    {
        foreach (var flag in Milestones)
            store.Set(Flags.Key(flag), 1);
    }

    /// <summary>All lessons come again, and so do the offers.</summary>
    public static void Forget(Store store)
    {
        string[] deeds = [CarWashWashed, EvPlugged, BoatFilled, MarketOrdered, MarketCashAdded];
        foreach (var flag in Milestones.Concat(deeds).Concat(StationExpansionCatalog.entries.Select(ExpandLesson.FlagOf)))
            store.Delete(Flags.Key(flag));
    }
}

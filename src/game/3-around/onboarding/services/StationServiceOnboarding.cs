using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Runs the lessons of the businesses around the station, one at a time, and offers new businesses that the player can afford.
/// </summary>
public sealed class StationServiceOnboarding : SimulationTutorial
{
    public const string CarWashWashed = "CarWashWashed", EvPlugged = "EvPlugged", BoatFilled = "BoatFilled";
    public const string MarketOrdered = "MarketOrdered", MarketCashAdded = "MarketCashAdded";
    public const string CarWashDone = "CarWashDone", EvDone = "EvDone", BoatDone = "BoatDone", MarketDone = "MarketDone";
    public const string CoffeeDone = "CoffeeDone", RentDone = "RentDone";
    const double ChoosesEvery = 0.5;
    const int StagesInALesson = 4;

    /// <summary>By priority: of the lessons that are due, the first one begins.</summary>
    readonly ServiceLesson[] lessons =
    [
        new CarWashLesson(), new EvChargingLesson(), new BoatMarketLesson(), new BoatFuelLesson(), new ShopLesson(),
        new RentLesson(), new ExpandLesson(),
    ];
    readonly Throttle choices = new(ChoosesEvery);
    ServiceLesson? lesson;
    bool finished;

    /// <summary>
    /// The saved progress of these lessons. Each flag is set in the batch that saves the event itself. After a restart, a lesson finds its
    /// stage from the flags alone.
    /// </summary>
    public static LessonFlags Flags { get; } = new("StationService.v1.");
    static IEnumerable<string> DoneFlags => StationExpansionCatalog.entries.Where(business => business.isRentedOut)
        .Select(shop => ShopDone(shop.id)).Concat([CarWashDone, EvDone, BoatDone, MarketDone, RentDone]);
    static IEnumerable<string> Milestones =>
        DoneFlags.Concat(StationExpansionCatalog.entries.Select(business => business.hiredFlag).OfType<string>());

    public override bool IsGuiding => lesson is { IsGuiding: true };
    public override int StageIndex => lesson == null ? 0 : lesson.Stage + StagesInALesson * Array.IndexOf(lessons, lesson);
    public override string StepId => lesson?.AnalyticsName ?? base.StepId;

    public override bool AllowsScreen(string view) =>
        IsGameplay(view) || view is "shop" or "expand" or "harbour" || view == "worker_hire" && lesson is { IsHiring: true };

    public override void TickAvailability()
    {
        if (finished)
            return;
        if (!CasinoIntro.HasCompleted || CasinoIntroCoordinator.IsPresenting || ShopRenovation.AnyBusy
            || !The.Lessons.CanGuideIndependentTutorial(this))
        {
            lesson?.Pause();
            return;
        }
        lesson ??= Choose();
        lesson?.Tick();
        if (lesson is { IsRunning: false })
            lesson = null;
    }

    ServiceLesson? Choose()
    {
        if (!choices.Allows(App.Real))
            return null;
        finished = DoneFlags.All(Flags.Saved) && ExpandLesson.HasOfferedAll;
        return finished ? null : Array.Find(lessons, static each => each.TryBegin());
    }

    public override void Do() => lesson!.Guide();

    public static void Listen()
    {
        Deeds.Hear<CarWashed>(_ => Flags.Save(CarWashWashed));
        Deeds.Hear<CarPlugged>(_ => Flags.Save(EvPlugged));
        Deeds.Hear<BoatFuelled>(_ => Flags.Save(BoatFilled));
        Deeds.Hear<HarbourOrdered>(_ => RecordHarbourOrder());
        Deeds.Hear<RentTaken>(_ => Flags.Save(RentDone));
        Deeds.Hear<WorkerHired>(hired => RecordHire(hired.Worker));
    }

    /// <summary>The flag for the end of a rented shop's lesson.</summary>
    public static string ShopDone(string id) => id == CoffeeShopArea.Id ? CoffeeDone : "ShopDone." + id;

    public static void RecordHarbourOrder() => Flags.Save(MarketOrdered);

    public static void RecordHire(Worker worker)
    {
        if (StationExpansionCatalog.WorkplaceOf(worker.workerData) is { hiredFlag: { } flag })
            Flags.Save(flag);
    }

    /// <summary>True for the first shift at each business, which costs no energy.</summary>
    public static bool HiresFree(Worker worker) =>
        StationExpansionCatalog.WorkplaceOf(worker.workerData) is { hiredFlag: { } flag }
        && !Flags.Saved(flag) && !worker.shift.IsWorkerIAPBought;

    /// <summary>Marks these lessons as finished, and all businesses that exist today as already offered.</summary>
    public static void SaveCompleted(Store store)
    {
        var offers = StationExpansionCatalog.entries.Select(entry => entry.offeredFlag);
        foreach (var flag in Milestones.Concat(offers))
            store.Set(Flags.Key(flag), 1);
    }

    /// <summary>Lets all of these lessons and offers start again.</summary>
    public static void Forget(Store store)
    {
        string[] deeds = [CarWashWashed, EvPlugged, BoatFilled, MarketOrdered, MarketCashAdded];
        foreach (var flag in Milestones.Concat(deeds).Concat(StationExpansionCatalog.entries.Select(entry => entry.offeredFlag)))
            store.Delete(Flags.Key(flag));
    }
}

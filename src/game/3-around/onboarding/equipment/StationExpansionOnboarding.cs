using System.Numerics;
using Tollaven.Engine;
using static Tollaven.EquipmentLessons;

namespace Tollaven;

/// <summary>
/// The lessons that follow the casino's story: a second pump, the staff room and its first attendant, a second tank, a freezer. A lesson
/// about equipment begins when the player can afford it, and ends as soon as it stands in the station, however it got there.
/// </summary>
/// <param name="storagePlacementPoint">Position of the first tank. The second one goes to the free spot nearest to it.</param>
public sealed class StationExpansionOnboarding(StationPlacementArea pumpArea, Worker fueler, Vector3 storagePlacementPoint,
    Vector3 freezerPlacementPoint) : SimulationTutorial
{
    /// <summary>Saved as a number, so existing values must not change.</summary>
    public enum Lesson { None, Fueler, Pump, Storage, Freezer }

    const float fuelerDelaySeconds = 30;

    static readonly string freeShift =
        $"Tap FREE to hire Fueler 1 for {WorkerData.ShiftSeconds / 60:0} minutes. He will serve your fuel customers during this shift.";

    readonly PurchaseGuide pump = new(Equipment.Pump), storage = new(Equipment.Storage), freezer = new(Equipment.Freezer);
    Node? fuelerInteraction;
    bool guiding;

    public Lesson lesson => (Lesson)App.Store.Get(flags.Key("Lesson"), 0, 0, (int)Lesson.Freezer);
    public override bool IsGuiding => guiding;
    public override int StageIndex => (int)lesson;
    public override string StepId => lesson.ToString();
    /// <summary>Where the second pump should stand.</summary>
    public StationPlacementArea PumpArea => pumpArea;

    float FuelerDelayRemaining => App.Store.Get(flags.Key("FuelerDelay"), fuelerDelaySeconds, 0, fuelerDelaySeconds);
    bool IsStaffReady => FirstFuelerHired || SecondPumpPlaced && FuelerDelayRemaining <= 0;
    bool IsHiring => The.Staff.buyUI.OnboardingIsOpenFor(fueler);

    static bool HasBegun =>
        StationOpening.StationReady && !The.Lessons.HasUnfinishedTutorial && CasinoIntro.HasCompleted && !SimulationOnboarding.IsAway;

    // Runs even while another lesson guides, so that players who ignore that one still get their staff room.
    protected override void Update()
    {
        if (!flags.Saved("StoragePlaced") && The.Fuel is { fuelCapacity: > 0, IsCapacityFull: true })
            RecordFullFuelStorage();
        if (!HasBegun)
            return;
        NoteResults();
        if (SecondPumpPlaced && !IsStaffReady)
            CountDown();
        if (!StaffRoomUnlocked && IsStaffReady && SimulationOnboarding.ReadyToBegin)
            UnlockStaffRoom();
    }

    void CountDown()
    {
        var before = FuelerDelayRemaining;
        var left = MathF.Max(0, before - Clock.Delta);
        App.Store.Set(flags.Key("FuelerDelay"), left);
        if (MathF.Ceiling(left) < MathF.Ceiling(before))
            StationPreferenceBatch.SaveSoon();
    }

    void NoteResults()
    {
        Note(Lesson.Fueler, "FuelerHired", fueler.shift.IsRunning);
        Note(Lesson.Pump, "PumpPlaced", ActiveSet<Pump>.Count() > 1);
        Note(Lesson.Storage, "StoragePlaced", ActiveSet<FuelStorage>.Count(static tank => tank.IsInUse) > 1);
        Note(Lesson.Freezer, "FreezerPlaced", ActiveSet<Furniture>.First(static piece =>
            piece.type == Furnitures.FurnitureTypes.Shelf4 && !HarbourMarket.Serves(piece.Node.WorldPosition)) != null);
    }

    void Note(Lesson taught, string goal, bool isReached)
    {
        if (isReached)
            flags.Save(goal);
        if (lesson != taught || !flags.Saved(goal))
            return;
        LogManager.SendOnboarding(ProgressionStatus.Complete, StepId);
        SetLesson(Lesson.None);
    }

    void SetLesson(Lesson next)
    {
        guiding = false;
        flags.Save("Lesson", (int)next);
        if (next != Lesson.None)
            LogManager.SendOnboarding(ProgressionStatus.Start, StepId);
    }

    public override void TickAvailability()
    {
        guiding = false;
        if (!HasBegun)
            return;
        NoteResults();
        if (lesson == Lesson.None && (SimulationOnboarding.ReadyToBegin || IsHiring) && Due() is not Lesson.None and var next)
            SetLesson(next);
        guiding = !SimulationOnboarding.IsServing && lesson switch
        {
            Lesson.Fueler => true,
            Lesson.Pump => pump.CanBegin,
            Lesson.Storage => storage.CanBegin,
            Lesson.Freezer => freezer.CanBegin && !freezer.AwaitsDelivery,
            _ => false,
        };
    }

    Lesson Due()
    {
        if (!SecondPumpPlaced)
            return !IsHiring && pump.CanBegin ? Lesson.Pump : Lesson.None;
        if (!FirstFuelerHired)
            return IsStaffReady && StaffRoomUnlocked ? Lesson.Fueler : Lesson.None;
        if (IsHiring)
            return Lesson.None;
        if (!flags.Saved("StoragePlaced"))
            return flags.Saved("StorageFull") && storage.CanBegin ? Lesson.Storage : Lesson.None;
        return !flags.Saved("FreezerPlaced") && The.Stars.level >= Equipment.Freezer.Data.levelToOrder && freezer.CanBegin
            ? Lesson.Freezer : Lesson.None;
    }

    public override bool AllowsScreen(string view) =>
        IsGameplay(view) || (lesson == Lesson.Fueler ? view == "worker_hire" && IsHiring : view == "shop");

    public override void Do()
    {
        if (lesson == Lesson.Fueler)
            GuideFueler();
        else if (lesson == Lesson.Pump)
            pump.Guide(pumpArea.Machine.WorldPosition);
        else if (lesson == Lesson.Storage)
            storage.Guide(storagePlacementPoint);
        else
            freezer.Guide(freezerPlacementPoint);
    }

    void GuideFueler()
    {
        var door = The.StaffRoomDoor;
        if (IsHiring)
            The.Guidance.UI(The.Staff.buyUI.energyButton, "YOUR FIRST WORKER IS FREE", freeShift);
        else if (!door.IsPlayerThere)
            The.Guidance.World(door.entrancePoint, "YOUR STAFF ROOM IS OPEN", "Go inside the staff room. Fueler 1's first shift is free.");
        else
        {
            The.Guidance.World(fuelerInteraction ??= fueler.Node.InChildren<BuyWorkerCollider>().First().Node, "MEET FUELER 1",
                "Walk up to Fueler 1 and tap the hand button to hire him.");
        }
    }
}

using System.Numerics;
using Tollaven.Engine;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The charging lot's lesson: plug in a car, hire the attendant, then add a second charger.</summary>
sealed class EvChargingLesson() : StaffedLesson(ChargingArea.Id, EvPlugged, EvDone)
{
    const int SecondCharger = 2;
    const float ChargerDelay = 20;

    readonly PurchaseGuide charger = new(Equipment.Charger);
    EvChargingBay? nextBay;

    public override string AnalyticsName => "EvCharging";
    protected override Worker Worker => Lot.attendant;
    protected override string Visit => "VISIT YOUR CHARGING LOT";
    protected override Vector3 Place => Array.Find(Lot.bays, static bay => bay.IsOpen)!.plugInPoint + Vector3.UnitY;
    static EvChargingStation Lot => EvChargingStation.Active!;

    /// <summary>
    /// The car that the lesson is about: the one whose plug the player holds, else one that is parked, else one that is still arriving.
    /// </summary>
    static EvChargingCar? Customer =>
        (Array.Find(Lot.bays, static bay => WantsPlug(bay) && bay.charger.plug.IsCarried)
            ?? Array.Find(Lot.bays, static bay => bay.WaitsForPlug) ?? Array.Find(Lot.bays, WantsPlug))?.Current;

    static bool WantsPlug(EvChargingBay bay) => bay.Current?.phase <= EvChargingCar.Phase.Waiting;

    /// <summary>The bay without a charger that is nearest to the one that came with the lot.</summary>
    EvChargingBay NextBay => nextBay ??= Lot.bays.Where(bay => !bay.IsOpen)
        .MinBy(bay => Vector3.Distance(bay.plugInPoint, Lot.bays.First(open => open.IsOpen).plugInPoint))!;

    protected override bool Advance()
    {
        var guides = base.Advance();
        if (guides && Stage == Hiring)
            EquipmentLessons.UnlockStaffRoom();
        return guides;
    }

    protected override bool WantsFirstJob()
    {
        if (Customer == null && Lot.route.currentCarCount == 0 && Lot.HasRoom)
            The.Traffic.CallCustomer(Lot.route);
        return WantsToServe(Customer != null);
    }

    protected override bool AfterHiring()
    {
        Stage = SecondCharger;
        if (Array.FindIndex(Lot.bays, static bay => bay.IsOpen) != Array.FindLastIndex(Lot.bays, static bay => bay.IsOpen))
            return base.AfterHiring();
        return Waited(ChargerDelay) && charger.CanBegin && !SimulationOnboarding.IsServing && (IsGuiding || !Tablet.isOpen);
    }

    public override void Guide()
    {
        if (Stage == SecondCharger)
            charger.Guide(NextBay.plugInPoint);
        else
            base.Guide();
    }

    protected override void GuideFirstJob()
    {
        if (The.Guidance.CloseTablet(Visit, "Close the tablet. Your first electric car is on the way.")
            || Customer is not { } car)
            return;
        if (car.Bay.charger.plug is { IsCarried: false } plug)
            Take(plug, "TAKE THE CHARGING CABLE", "Walk to the charger and tap the hand button to take its charging cable.");
        else if (car.phase != EvChargingCar.Phase.Waiting)
        {
            WaitFor(The.Guidance.Marker(car.Bay.plugInPoint + Vector3.UnitY), "WAIT FOR THE CAR",
                "The electric car is backing into its charging bay. Plug it in once it stops.");
        }
        else
        {
            The.Guidance.World(car.Port.Node, "PLUG IN THE CAR", "Look at the car's charging port and tap the hand button to plug it in.",
                dim: false);
        }
    }

    protected override bool LeadIndoors()
    {
        var door = The.StaffRoomDoor;
        if (door.IsPlayerThere)
            return false;
        The.Guidance.World(door.entrancePoint, "GO TO YOUR STAFF ROOM", "Your EV attendant rests in the staff room. Go inside.");
        return true;
    }
}

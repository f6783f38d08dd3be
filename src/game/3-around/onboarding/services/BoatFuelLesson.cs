using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The fuel dock's lesson: fill a boat, then hire the attendant.</summary>
sealed class BoatFuelLesson() : StaffedLesson(StraitArea.Id, BoatFilled, BoatDone)
{
    public override string AnalyticsName => "BoatFuel";
    protected override Worker Worker => Dock.Attendant;
    protected override string Visit => "VISIT YOUR FUEL DOCK";
    static MarinaFuelDock Dock => MarinaFuelDock.Active!;

    // With empty tanks, the player needs the tablet and the tanker, not a helper who tells them to wait for a boat. After closing time, the
    // helper only shows them the new dock, which needs no fuel.
    protected override bool WantsFirstJob()
    {
        if (!The.Fuel.IsHaveFuel && (The.Day.dayPart != DayNightCycle.DayParts.End || Dock.NextCustomer != null))
            return false;
        if (The.Day.IsRunning)
            Dock.CallCustomer();
        return WantsToServe(Dock.NextCustomer != null);
    }

    protected override void GuideFirstJob()
    {
        if (The.Guidance.CloseTablet(Visit, "Close the tablet. Your first boat is on its way to the fuel dock.")
            || Dock.NextCustomer is not { } boat)
            return;
        if (boat.stage == MarinaBoat.Stage.Filling)
            WaitFor(boat.Filler, "WAIT FOR THE TANK", "The boat is filling up. It pays you on board once its tank is full.");
        else if (Nozzle.InPlayersHand is not GasPomp held)
        {
            if (Dock.PumpFor(boat) is { } pump)
                Take(pump.Nozzle, "TAKE THE NOZZLE", "Walk out along the pier to the pumps and tap the hand button to take a nozzle.");
        }
        else if (held.type != MarinaBoat.Wants)
        {
            HangUp("HANG UP THE NOZZLE",
                "Boats take the same fuel as your cars. Tap the X button to hang this nozzle back, then take the other one.");
        }
        else if (boat.stage == MarinaBoat.Stage.Waiting)
        {
            The.Guidance.World(boat.Filler, "FILL THE BOAT", "Look at the boat and tap the hand button to put the nozzle in its tank.",
                dim: false);
        }
        else
            WaitFor(boat.Filler, "WAIT FOR THE BOAT", "Your customer is coming alongside the pier head. Fill it up once it stops.");
    }
}

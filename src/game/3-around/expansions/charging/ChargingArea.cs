namespace Tollaven;

/// <summary>The charging lot, its chargers and its attendant.</summary>
public sealed class ChargingArea : Area, IOnTablet
{
    public override DebugOption[] DebugOptions => [new("Expansions", "Open_Chargers") { Run = OpenChargers }];

    public TabletEntry[] TabletEntries => [TabletEvChargingTab.Category];

    public override void Grow()
    {
        OpenChargers();
        StaffArea.Hire(WorkerData.EvAttendant.name);
    }

    public static void OpenChargers()
    {
        StationExpansions.Grant(StationExpansions.EvCharging);
        foreach (var bay in EvChargingStation.Active!.bays)
            bay.charger.Get<StationSave>()!.OpenStation();
    }
}

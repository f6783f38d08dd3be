using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>The charging lot, its chargers and its attendant.</summary>
public sealed class ChargingArea : Area, IBusiness, IOnTablet
{
    public const string Id = "ev_charging";

    public Entry Business { get; } = new(Id, "EV Charging Station", 10, 6500, "Electric cars back in, charge up and pay when full.",
        new("Bolt", $"Pays {StationCurrencyFormatter.Balance(EvChargingStation.price)} a charge"),
        new("CarWhite", $"Room for {EvChargingStation.Bays} chargers"), new("Person", "Hire an EV attendant"))
    {
        theme = "#18A058",
        shortTitle = "EV Charging",
        signBand = 0.95f,
        worker = EvChargingWorker.Data,
        hiredFlag = "AttendantHired",
        lines = new("You can afford an EV charging lot now. Tap the shop button to open your tablet.",
            new("UNLOCK EV CHARGING", "Tap Unlock to build your EV charging lot. Electric cars will start coming to charge."),
            new("MEET YOUR EV ATTENDANT", "Walk up to the EV attendant and tap the hand button."),
            new("YOUR EV ATTENDANT IS FREE",
                "Tap FREE to hire your EV attendant for this shift. The attendant will plug in your electric cars for you.")),
    };

    public void Build(Station station) => StationCharging.Build(station);

    public override DebugOption[] DebugOptions => [new("Expansions", "Open_Chargers") { Run = OpenChargers }];

    public TabletEntry[] TabletEntries => [TabletEvChargingTab.Category];

    public override void Grow()
    {
        OpenChargers();
        StaffArea.Hire(EvChargingWorker.Data.name);
    }

    public static void OpenChargers()
    {
        StationExpansions.Grant(ChargingArea.Id);
        foreach (var bay in EvChargingStation.Active!.bays)
            bay.charger.Get<StationSave>()!.OpenStation();
    }
}

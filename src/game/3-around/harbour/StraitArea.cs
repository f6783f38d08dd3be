/*
 * Describes the boat fuel business and ties it to the game. Business holds the texts and settings
 * for the catalog, Build passes the station on to StationStrait, and Grow hires the dock attendant
 * by the name in the same worker data that the entry uses.
 */
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>The boats on the strait, and the dock where they buy fuel.</summary>
public sealed class StraitArea : Area, IBusiness
{
    /// <summary>
    /// StationStrait waits for ownership under this same id, so the entry and the dock stay linked
    /// through the constant.
    /// </summary>
    public const string Id = "boat_fuel";

    /// <summary>
    /// The litres come from MarinaBoat's limits, so the text follows when those change.
    /// </summary>
    public Entry Business { get; } = new(Id, "Boat Fuel", 22, 25000, "Fill boats by the litre at your own fuel dock.",
        new("Drop", $"{MarinaBoat.LeastLitres} to {MarinaBoat.MostLitres} litres a boat"),
        new("CheckWhite", "Two berths"), new("Person", "Hire a dock attendant"))
    {
        theme = "#D62E24",
        atMarina = true,
        signBand = 0.72f,
        worker = MarinaFuelWorker.Data,
        hiredFlag = "DockHired",
        lines = new("You can afford a boat fuel dock now. Tap the Harbour button to open your tablet.",
            new("UNLOCK BOAT FUEL", "Tap Unlock to build your fuel dock on the strait. Boats will start coming to fill up."),
            new("MEET YOUR DOCK ATTENDANT",
                "Your dock attendant dozes on the bench outside the fuel kiosk. Walk up to the attendant and tap the hand button."),
            new("YOUR DOCK ATTENDANT IS FREE",
                "Tap FREE to hire your dock attendant for this shift. The attendant will fill your customers' boats for you.")),
    };

    public void Build(Station station) => StationStrait.Build(station);

    /// <summary>
    /// Does nothing while there is no active dock.
    /// </summary>
    public override DebugOption[] DebugOptions => [new("Fuel", "Call_Boat") { Run = () => MarinaFuelDock.Active?.CallCustomer() }];

    public override void Grow() => StaffArea.Hire(MarinaFuelWorker.Data.name);
}

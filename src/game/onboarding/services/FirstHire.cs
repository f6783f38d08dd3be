/*
 * Ties each business's worker to a flag and to the two instructions about hiring him, one for
 * finding him and one for the free shift. Of finds the entry through the worker's data and gives
 * null when there is none, which callers have to handle.
 */
namespace Tollaven;

/// <summary>What the helper says of a business's worker: where he rests, and what the free shift brings.</summary>
public sealed record FirstHire(WorkerData Data, string Flag, Instruction Meet, Instruction Free)
{
    /// <summary>
    /// Each WorkerData belongs here once: Of stops at the first match, so a second entry for the
    /// same worker would never be reached.
    /// </summary>
    public static readonly FirstHire[] All =
    [
        new(WorkerData.Washer, "WasherHired",
            new("MEET YOUR CAR WASHER",
                "Your car washer rests in the lounge next to the wash bay. Walk up to the washer and tap the hand button."),
            new("YOUR CAR WASHER IS FREE",
                "Tap FREE to hire your car washer for this shift. The washer will wash your customers' cars for you.")),
        new(WorkerData.EvAttendant, "AttendantHired",
            new("MEET YOUR EV ATTENDANT", "Walk up to the EV attendant and tap the hand button."),
            new("YOUR EV ATTENDANT IS FREE",
                "Tap FREE to hire your EV attendant for this shift. The attendant will plug in your electric cars for you.")),
        new(WorkerData.DockAttendant, "DockHired",
            new("MEET YOUR DOCK ATTENDANT",
                "Your dock attendant dozes on the bench outside the fuel kiosk. Walk up to the attendant and tap the hand button."),
            new("YOUR DOCK ATTENDANT IS FREE",
                "Tap FREE to hire your dock attendant for this shift. The attendant will fill your customers' boats for you.")),
        new(WorkerData.HarbourStocker, "StockerHired",
            new("MEET YOUR HARBOUR STOCKER",
                "Your harbour stocker rests on the bench by the store. Walk up to the stocker and tap the hand button."),
            new("YOUR HARBOUR STOCKER IS FREE",
                "Tap FREE to hire your harbour stocker for this shift. The stocker will carry your deliveries in and fill your shelves.")),
    ];

    /// <summary>Null for the station's own team.</summary>
    public static FirstHire? Of(Worker worker)
    {
        foreach (var hire in All)
        {
            // Compares the data and not the worker himself, so all workers who share the same data
            // get the same entry.
            if (hire.Data == worker.workerData)
                return hire;
        }
        return null;
    }
}

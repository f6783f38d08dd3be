using Tollaven.Engine;

namespace Tollaven;

/// <summary>Somebody who can be hired: what he does, what he costs, and how the tablet and the store present him.</summary>
/// <param name="name">What saved games, the store and his portrait know him by.</param>
/// <param name="identifier">The store's product that hires him for good.</param>
/// <param name="energy">What one shift costs.</param>
public sealed record WorkerData(
    string name, string identifier, string workerDescription, int energy, string model, string does, string icon)
{
    public const float ShiftSeconds = 420;

    /// <summary>What he costs for good.</summary>
    public decimal Usd { get; init; } = 4.99m;
    public string StoreTitle { get => field ?? workerDescription.ToUpperInvariant(); init; }

    /// <summary>Behind him on his card.</summary>
    public required Colour Backdrop { get; init; }
    /// <summary>What his card says of him.</summary>
    public string Description { get => field ?? does; init; }
    /// <summary>The last thing said in his favour, with its icon.</summary>
    public (string Icon, string Text)? Feature { get; init; }

    public static readonly WorkerData
        Cashier = new("Worker_Cashier", "cashier_worker_1", "Cashier", 4, "worker_cashier", "Serves customers", "Register")
        {
            Backdrop = "#D6ECFF",
        },
        Stocker = new("Worker_Stocker", "stocker_worker", "Stocker", 3, "worker_stocker", "Stocks your shelves", "BoxOpen")
        {
            Backdrop = "#F0DFFB",
        },
        Fueler1 = new("Worker_Fueler", "fuel_worker_1", "Fueler 1", 4, "worker_fueler_1", "Refuels vehicles", "Fuel")
        {
            StoreTitle = "FUEL ATTENDANT 1",
            Backdrop = "#FFE3CC",
        },
        Fueler2 = new("Worker_Fueler_1", "fuel_worker_2", "Fueler 2", 4, "worker_fueler_2", "Refuels vehicles", "Fuel")
        {
            StoreTitle = "FUEL ATTENDANT 2",
            Backdrop = "#DEF5E6",
        },
        Washer = new("Worker_CarWasher", "car_washer_worker", "Car Washer", 4, "worker_washer", "Washes cars", "CarWash")
        {
            Backdrop = "#D6ECFF",
            Description = "Washes every car at your car wash.",
            Feature = ("Drop", "Foams and rinses every car"),
        },
        EvAttendant = new("Worker_EvCharger", "ev_attendant_worker", "EV Attendant", 4, "worker_ev_attendant",
            "Plugs in electric cars", "EvPlug")
        {
            Backdrop = "#DEF5E6",
            Description = "Charges every car at your charging lot.",
            Feature = ("CarWhite", "Plugs in every electric car"),
        },
        DockAttendant = new("Worker_DockAttendant", "dock_attendant_worker", "Dock Attendant", 4, "worker_dock_attendant",
            "Fills boats at the dock", "Boat")
        {
            Backdrop = "#D4E8F6",
            Description = "Fills every boat at your fuel dock.",
            Feature = ("Drop", "Fills every boat's tank"),
        },
        HarbourStocker = new("Worker_HarbourStocker", "harbour_stocker_worker", "Harbour Stocker", 3, "worker_harbour_stocker",
            "Stocks your shelves", "BoxOpen")
        {
            Backdrop = "#D6F0F4",
            Description = "Stocks your quay store from its deliveries.",
            Feature = ("StarWhite", "Shelves every delivery"),
        };

    /// <summary>The station's own, as their cards lie side by side.</summary>
    public static readonly WorkerData[] Team = [Cashier, Stocker, Fueler1, Fueler2];
    /// <summary>Those of the businesses beside it.</summary>
    public static readonly WorkerData[] AtBusinesses = [Washer, EvAttendant, DockAttendant, HarbourStocker];
}

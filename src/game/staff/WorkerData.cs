namespace Tollaven;

/// <summary>Somebody who can be hired.</summary>
/// <param name="name">What saved games, the store and his portrait know him by.</param>
/// <param name="identifier">The store's product that hires him for good.</param>
/// <param name="energy">What one shift costs.</param>
public sealed record WorkerData(
    string name, string identifier, string workerDescription, int energy, string model, string does, string icon)
{
    public const float ShiftSeconds = 420;

    public static readonly WorkerData
        Cashier = new("Worker_Cashier", "cashier_worker_1", "Cashier", 4, "worker_cashier", "Serves customers", "Register"),
        Stocker = new("Worker_Stocker", "stocker_worker", "Stocker", 3, "worker_stocker", "Stocks your shelves", "BoxOpen"),
        Washer = new("Worker_CarWasher", "car_washer_worker", "Car Washer", 4, "worker_washer", "Washes cars", "CarWash"),
        Fueler1 = new("Worker_Fueler", "fuel_worker_1", "Fueler 1", 4, "worker_fueler_1", "Refuels vehicles", "Fuel"),
        Fueler2 = new("Worker_Fueler_1", "fuel_worker_2", "Fueler 2", 4, "worker_fueler_2", "Refuels vehicles", "Fuel");

    public static readonly WorkerData DockAttendant = new("Worker_DockAttendant", "dock_attendant_worker", "Dock Attendant", 4,
        "worker_dock_attendant", "Fills boats at the dock", "Boat");
    public static readonly WorkerData HarbourStocker = new("Worker_HarbourStocker", "harbour_stocker_worker", "Harbour Stocker", 3,
        "worker_harbour_stocker", "Stocks your shelves", "BoxOpen");
}

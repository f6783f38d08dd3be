namespace Tollaven;

/// <summary>Where a worker is or is going. They wait for work at the wait point, and their bed is the start.</summary>
public enum WorkerState
{
    OnWaitPoint, GoingToWaitPoint,
    OnCashierPoint, GoingToCashierPoint, CashierAcception,
    OnBoxPoint, GoingToBoxPoint, GoingToShelf, OnShelf,
    GoingToTruck, OnTruck, GoingToFuelStorage, OnFuelStorage,
    GoingToPump, OnPump, GoingToCar, OnCar, GoingToPaymentLine, OnPaymentLine,
    GoingToStart, OnStart,
}

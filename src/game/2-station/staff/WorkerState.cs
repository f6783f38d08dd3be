namespace Tollaven;

/// <summary>Where a worker is, or where he heads. His wait point is his post, his start is his bed.</summary>
public enum WorkerState
{
    OnWaitPoint, GoingToWaitPoint,
    OnCashierPoint, GoingToCashierPoint, CashierAcception,
    OnBoxPoint, GoingToBoxPoint, GoingToShelf, OnShelf,
    GoingToTruck, OnTruck, GoingToFuelStorage, OnFuelStorage,
    GoingToPump, OnPump, GoingToCar, OnCar, GoingToPaymentLine, OnPaymentLine,
    GoingToStart, OnStart,
}

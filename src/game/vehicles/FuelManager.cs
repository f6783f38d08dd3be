using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's fuel: one number of litres, whichever tank it lies in.</summary>
public sealed class FuelManager(FuelBlock hud) : Singleton<FuelManager>
{
    const string CurrentFuelKey = "CurrentFuel";
    const int FirstFuel = 50;
    const int LitresInATank = 100;

    static readonly OrderItemData fuel = Array.Find(Catalogue.Items, item => item.isFuel)!;

    public Truck truck = null!;
    (int, int, bool) shown;

    public int currentFuel => App.Store.Get(CurrentFuelKey, FirstFuel);
    public int fuelCapacity => LitresInATank * ActiveSet<FuelStorage>.Count(tank => tank.IsInUse);
    public bool IsHaveFuel => currentFuel > 0;
    public bool IsCapacityFull => currentFuel >= fuelCapacity;

    public static float GetFuelUnitPrice() => fuel.unitSalePrice;

    /// <summary>A litre leaves the tanks. Whoever gets it writes that down in the same batch.</summary>
    public void DecreaseFuel() => App.Store.Set(CurrentFuelKey, Math.Max(currentFuel - 1, 0));

    public void AddFuel(int litres) => App.Store.Set(CurrentFuelKey, currentFuel + litres);

    protected override void Update()
    {
        var now = (currentFuel, fuelCapacity, truck.IsUnloading);
        if (now == shown)
            return;
        shown = now;
        hud.Show(currentFuel, fuelCapacity);
    }
}

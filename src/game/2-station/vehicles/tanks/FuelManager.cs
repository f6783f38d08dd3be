using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's fuel. It is one number of litres for all tanks together.</summary>
public sealed class FuelManager(FuelBlock hud, Truck truck) : Singleton<FuelManager>
{
    public const string CurrentFuelKey = "CurrentFuel";
    /// <summary>Litres in a new game's tank.</summary>
    public const int StartingFuel = 8;
    const int LitresInATank = 100;

    public readonly Truck truck = truck;

    public int currentFuel => App.Store.Get(CurrentFuelKey, StartingFuel);
    public int fuelCapacity => LitresInATank * ActiveSet<FuelStorage>.Count(static tank => tank.IsInUse);
    public bool IsHaveFuel => currentFuel > 0;
    /// <summary>Litres that no longer fit into the tanks, because the player has picked one up.</summary>
    public int Surplus => Math.Max(currentFuel - fuelCapacity, 0);
    public bool IsCapacityFull => currentFuel >= fuelCapacity;

    public static float GetFuelUnitPrice() => Catalogue.AnyFuel.unitSalePrice;
    public static bool IsPrice(float dollars) => dollars > 0 && dollars <= Catalogue.AnyFuel.maxUnitSalePrice;

    /// <summary>Takes a litre out of the tanks. Record where it goes in the same frame, so that both are saved together.</summary>
    public void DecreaseFuel() => AddFuel(-1);

    public void AddFuel(int litres)
    {
        App.Store.Set(CurrentFuelKey, Math.Max(currentFuel + litres, 0));
        StationPreferenceBatch.SaveSoon();
    }

    protected override void LateUpdate() => hud.Show(currentFuel, fuelCapacity);
}

namespace Tollaven;

public static partial class The
{
    public static FuelManager Fuel => FuelManager.Instance;
    public static CarManager Traffic => CarManager.Instance;
}

public sealed partial class SimulationSceneComponents
{
    public FuelStorageSaveLoad fuelStorageSaveLoad = null!;
    public FuelPumpButtons pumpButtons = null!;
}

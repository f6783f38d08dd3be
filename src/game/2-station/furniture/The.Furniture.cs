namespace Tollaven;

public static partial class The
{
    /// <summary>The floor of the station's market.</summary>
    public static StoreSlots StoreSlots => Station.storeSlots;
}

public sealed partial class SimulationSceneComponents
{
    public ObjectPlacer objectPlacer = null!;
    public StoreSlots storeSlots = null!;
    public TakingBackFurnitureUI takingBackFurnitureUI = null!;
}

namespace Tollaven;

public static partial class The
{
    /// <summary>The floor of the station's market. It is found first because it is the oldest.</summary>
    public static StoreSlots StoreSlots => (StoreSlots)ActiveSet<PlacementArea>.First(static area => area is StoreSlots)!;
}

public sealed partial class SimulationSceneComponents
{
    public ObjectPlacer objectPlacer = null!;
    public TakingBackFurnitureUI takingBackFurnitureUI = null!;
}

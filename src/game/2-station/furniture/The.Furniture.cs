namespace Tollaven;

public static partial class The
{
    /// <summary>The floor of the station's market. The boat market's floor is always newer, so it is never the first.</summary>
    public static StoreSlots StoreSlots => (StoreSlots)ActiveSet<PlacementArea>.First(static area => area is StoreSlots)!;
}

public sealed partial class SimulationSceneComponents
{
    public ObjectPlacer objectPlacer = null!;
    public TakingBackFurnitureUI takingBackFurnitureUI = null!;
}

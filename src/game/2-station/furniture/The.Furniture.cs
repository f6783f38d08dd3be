namespace Tollaven;

public sealed partial class SimulationSceneComponents
{
    public ObjectPlacer objectPlacer = null!;
    public TakingBackFurnitureUI takingBackFurnitureUI = null!;
}

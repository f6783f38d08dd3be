namespace Tollaven;

public sealed partial class SimulationSceneComponents
{
    public ServicePointManager servicePoint = null!;
    public GasServicePointManager gasServicePointFirst = null!, gasServicePointSecond = null!;
}

namespace Tollaven;

public static partial class The
{
    public static GameTaskManager Tasks => Station.gameTaskManager;
}

public sealed partial class SimulationSceneComponents
{
    public GameTaskManager gameTaskManager = null!;
}

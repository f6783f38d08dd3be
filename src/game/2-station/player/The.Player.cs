namespace Tollaven;

public static partial class The
{
    public static InteractButton InteractButton => InteractButton.Instance;
    public static SimulationPlayerComponents Player => Station.playerComponents;
}

public sealed partial class UIComponents
{
    public InteractDisc interact = null!;
    /// <summary>Points at the target of a lesson.</summary>
    public ItemPointer itemPointer = null!;
}

public sealed partial class SimulationSceneComponents
{
    public SimulationPlayerComponents playerComponents = null!;
    /// <summary>True while a drag turns the view. Taps on things don't count then.</summary>
    public bool rotationActive;
}

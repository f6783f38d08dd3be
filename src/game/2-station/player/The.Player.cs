namespace Tollaven;

public static partial class The
{
    public static InteractButton InteractButton => InteractButton.Instance;
    public static SimulationPlayerComponents Player => Station.playerComponents;
}

public sealed partial class UIComponents
{
    public InteractDisc interact = null!;
    /// <summary>Leads to what a lesson is about.</summary>
    public ItemPointer itemPointer = null!;
}

public sealed partial class SimulationSceneComponents
{
    public SimulationPlayerComponents playerComponents = null!;
    /// <summary>A drag turns the view: taps on things don't count.</summary>
    public bool rotationActive;
}

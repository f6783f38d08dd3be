namespace Tollaven;

public static partial class The
{
    public static UIComponents Hud => Station.uiComponents;
    public static NotificationManager Toasts => Game.notificationManager;
}

public sealed partial class SimulationSceneComponents
{
    public UIComponents uiComponents = null!;
}

public sealed partial class SimulationGameComponents
{
    public NotificationManager notificationManager = null!;
}

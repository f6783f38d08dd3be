namespace Tollaven;

/// <summary>
/// What the station has one of, for those who live in it. Whoever also runs without a station asks the registries themselves.
/// </summary>
public static class The
{
    public static SimulationSceneComponents Station => SimulationSceneComponents.Instance!;
    public static SimulationPlayerComponents Player => Station.playerComponents;
    public static UIComponents Hud => Station.uiComponents;
    public static DayNightCycle Day => Station.dayNightCycle;
    public static GameTaskManager Tasks => Station.gameTaskManager;

    public static OrderComponents Orders => OrderComponents.Instance!;
    public static TabletShopUI Tablet => Orders.orderComputerUI.OnboardingTablet;
    public static FuelManager Fuel => FuelManager.Instance!;
    public static CarManager Traffic => CarManager.Instance!;

    public static SimulationGameComponents Game => SimulationGameComponents.Instance!;
    public static SimulationMoneyManager Cash => Game.moneyManager;
    public static EnergyManager Energy => Game.energyManager;
    public static ChipManager Chips => ChipManager.Instance!;
    public static StarManager Stars => Game.starManager;
    public static NotificationManager Toasts => Game.notificationManager;
}

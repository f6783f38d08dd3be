namespace Tollaven;

/// <summary>The game's managers, and the times that everybody keeps to.</summary>
public sealed class SimulationGameComponents : Singleton<SimulationGameComponents>
{
    public SimulationMoneyManager moneyManager = null!;
    public EnergyManager energyManager = null!;
    public StarManager starManager = null!;
    public NotificationManager notificationManager = null!;

    /// <summary>Seconds to set a thing or a box down.</summary>
    public readonly float settingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a box to jump into a hand.</summary>
    public readonly float gettingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a product to hop onto the counter, and until the counter asks whether it was the last.</summary>
    public readonly float passingProductInPaymentTimeInSeconds = 0.3f;
    public readonly float passingProductInPaymentIntervalTimeInSeconds = 0.35f;
}

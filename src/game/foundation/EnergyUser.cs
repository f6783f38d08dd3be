using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sits on a button that costs energy, and spends it.</summary>
public sealed class EnergyUser(int energyToUse) : Component
{
    /// <summary>Nothing or less is free.</summary>
    public int energyToUse = energyToUse;

    public bool HasEnoughEnergy =>
        energyToUse < 1 || SimulationGameComponents.Instance?.energyManager is { } manager && manager.energy >= energyToUse;

    /// <summary>Spends the cost. Where there is too little it says so and answers no.</summary>
    public bool TryUseEnergy()
    {
        if (energyToUse < 1)
            return true;
        if (!HasEnoughEnergy)
        {
            JourneyAnalytics.Blocked("NoEnergy", Node.Name, energyToUse);
            SimulationGameComponents.Instance?.notificationManager.OpenNotification("Not enough energy", 2, NotificationManager.NotificationKind.Warning);
            return false;
        }
        Vibrations.Light();
        SimulationGameComponents.Instance!.energyManager.ChangeEnergy(-energyToUse, "energy_use");
        return true;
    }
}

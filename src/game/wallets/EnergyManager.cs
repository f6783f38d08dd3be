using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Energy buys haste and boldness: instant deliveries, higher prices, staff.</summary>
public sealed class EnergyManager : Component
{
    const string saveKey = "Energy";
    const int startingEnergy = 20;

    public int energy;
    /// <summary>The wallet in sight, once there is one.</summary>
    public CurrencyFlowPresentation? rewardPresentation;

    public static Signal energyChanged { get; } = Game.Signal();

    protected override void Created()
    {
        energy = App.Store.Get(saveKey, startingEnergy);
        App.Store.Set(saveKey, energy);
    }

    public void ChangeEnergy(int diff, string source = "gameplay", Element? uiOrigin = null) =>
        ApplyEnergyChange(diff, source, CurrencyFlowPresentation.ScreenOrigin(uiOrigin), uiOrigin);

    /// <summary>The one way for energy to come and go. It is saved before anything flies.</summary>
    public void ApplyEnergyChange(int diff, string source, Vector2? screenOrigin, Element? uiOrigin)
    {
        var before = energy;
        using (StationPreferenceBatch.Begin())
        {
            energy += diff;
            App.Store.Set(saveKey, energy);
            StationPreferenceBatch.Save();
            JourneyAnalytics.Flow("Energy", energy - before, source);
            energyChanged.Raise();
        }
        if (energy != before)
            rewardPresentation?.Present(before, energy, screenOrigin, uiOrigin);
    }
}

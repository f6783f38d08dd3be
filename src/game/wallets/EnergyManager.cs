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

    protected override void Created()
    {
        energy = App.Store.Get(saveKey, startingEnergy, 0, int.MaxValue);
        App.Store.Set(saveKey, energy);
    }

    /// <summary>The one way for energy to come and go. It is saved before anything flies.</summary>
    public void ChangeEnergy(int diff, string source = "gameplay", Element? uiOrigin = null)
    {
        using (StationPreferenceBatch.Begin())
        {
            energy = (int)Math.Clamp((long)energy + diff, 0, int.MaxValue);
            App.Store.Set(saveKey, energy);
            StationPreferenceBatch.Save();
            Deeds.Tell(new CurrencyFlowed("Energy", diff, source));
        }
        if (diff != 0)
            rewardPresentation?.Present(energy - diff, energy, CurrencyFlowPresentation.ScreenOrigin(uiOrigin), uiOrigin);
    }
}

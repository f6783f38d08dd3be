/*
 * Spends a button's energy cost through TryUseEnergy, whose answer tells the caller whether to go
 * on. On a shortfall it plays a notice that may lead to the shop. Update cancels that notice once
 * energy suffices or the shop can't be offered.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sits on a button that costs energy, and spends it.</summary>
public sealed class EnergyUser(int energyToUse) : Component
{
    /// <summary>Nothing or less is free.</summary>
    public int energyToUse = energyToUse;

    SlotInsufficientChipsNotice? insufficientEnergyNotice;

    public bool HasEnoughEnergy => energyToUse < 1 || The.Energy.energy >= energyToUse;
    bool CanOfferEnergyShop => IsLive && !OnboardingModalScope.BlocksCurrencyReward(Node);

    protected override void Update()
    {
        if (insufficientEnergyNotice is { IsPlaying: true } && (HasEnoughEnergy || !CanOfferEnergyShop))
            insufficientEnergyNotice.Cancel();
    }

    protected override void Disabled() => insufficientEnergyNotice?.Cancel();
    protected override void Destroyed() => insufficientEnergyNotice?.Destroy();

    /// <summary>Spends the cost. Where there is too little it says so and answers no.</summary>
    public bool TryUseEnergy()
    {
        if (!HasEnoughEnergy)
        {
            ShowInsufficientEnergy();
            return false;
        }
        // A cost of -5 counts as affordable, but passed on it would add 5 energy.
        if (energyToUse > 0)
        {
            Vibrations.Light();
            The.Energy.ChangeEnergy(-energyToUse, "energy_use");
        }
        return true;
    }

    void ShowInsufficientEnergy()
    {
        // Repeated presses while the notice plays are neither reported nor shown again.
        if (insufficientEnergyNotice is { IsPlaying: true } || !CanOfferEnergyShop)
            return;
        JourneyAnalytics.Blocked("NoEnergy", Node.Name, energyToUse);
        Vibrations.Light();
        // Made at the first shortfall, then reused; it hangs in the scene, so Destroyed must
        // remove it.
        insufficientEnergyNotice ??=
            Scene.Add(new SlotInsufficientChipsNotice("Insufficient energy notice", "Energy", "Not enough energy"));
        var shop = The.Hud.energy.Shop;
        insufficientEnergyNotice.Play(shop == null ? "Every new day brings more." : "Opening energy shop…", shop);
    }
}

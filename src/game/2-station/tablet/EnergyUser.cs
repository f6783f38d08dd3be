using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a button cost energy.</summary>
public sealed class EnergyUser(int energyToUse) : Component
{
    /// <summary>What the button costs. It is free at zero or below.</summary>
    public int energyToUse = energyToUse;

    SlotInsufficientChipsNotice? insufficientEnergyNotice;
    OrderComputerUI? activeEnergyShop;

    bool HasEnoughEnergy => energyToUse < 1 || The.Energy.currencyAmount >= energyToUse;
    bool CanOfferEnergyShop => IsLive && !OnboardingModalScope.BlocksCurrencyReward(Node);

    protected override void Update()
    {
        if (insufficientEnergyNotice is { IsPlaying: true } && (HasEnoughEnergy || !CanOfferEnergyShop))
            insufficientEnergyNotice.Cancel();
    }

    protected override void Disabled()
    {
        insufficientEnergyNotice?.Cancel();
        activeEnergyShop?.CloseEnergyPacksFromInteraction();
    }

    protected override void Destroyed() => insufficientEnergyNotice?.Destroy();

    /// <summary>
    /// Spends the energy. If there is too little, it tells the player, opens the energy packs where there is a store, and returns false.
    /// </summary>
    public bool TryUseEnergy()
    {
        if (!HasEnoughEnergy)
        {
            ShowInsufficientEnergy();
            return false;
        }
        if (energyToUse > 0)
        {
            Vibrations.Light();
            The.Energy.IncreaseCurrencyAndSave(-energyToUse, "energy_use");
        }
        return true;
    }

    void ShowInsufficientEnergy()
    {
        if (insufficientEnergyNotice is { IsPlaying: true } || !CanOfferEnergyShop)
            return;
        Deeds.Tell(new BalanceTooLow("NoEnergy", Node.Name, energyToUse));
        Vibrations.Light();
        if (!Services.HasStore)
        {
            The.Toasts.OpenNotification("Not enough energy. Each new day brings more.", 3, NotificationKind.Warning);
            return;
        }
        insufficientEnergyNotice ??=
            Scene.Add(new SlotInsufficientChipsNotice("Insufficient energy notice", "Energy", "Not enough energy"));
        insufficientEnergyNotice.Play("Opening energy shop…", OpenEnergyShop);
    }

    /// <summary>Hides the button's window while the energy packs are open.</summary>
    void OpenEnergyShop()
    {
        var shop = The.Orders.orderComputerUI;
        if (Node.InParents<OnboardingModalScope>()?.Node is not Element window)
            shop.OpenEnergyPacksUI();
        else if (shop.OpenEnergyPacksFromInteraction(() => (activeEnergyShop, window.Opacity) = (null, 1)))
            (activeEnergyShop, window.Opacity) = (shop, 0);
    }
}

namespace Tollaven;

// The ways to the packs: from the HUD, from a purchase that the player can't pay, and over a window or a game and back to it.
public sealed partial class OrderComputerUI
{
    /// <summary>What the player came for, while the tablet lies over another screen.</summary>
    Currency? overScreen;
    Action? interactionShopClosed;
    SlotInsufficientChipsNotice? cashNotice;

    /// <summary>While this is held, the player gets along with the money there is.</summary>
    public static Holds MoneyPacksHeld { get; } = Game.Holds();
    public static bool MoneyPacksOffered => The.Hud.cash.Shop != null && !MoneyPacksHeld.Any;

    public bool IsSlotShopVisible => overScreen == Currency.Chips;

    bool CanOfferMoneyPacks => MoneyPacksOffered && overScreen == null && !tabletPresentation.IsClosing;

    public void OpenMoneyPacksUI() => OpenPacks(Currency.Cash);
    public void OpenEnergyPacksUI() => OpenPacks(Currency.Energy);
    public void OpenChipPacksUI() => OpenPacks(Currency.Chips);

    void OpenPacks(Currency currency)
    {
        OpenUI(currency switch { Currency.Cash => "money_shop", Currency.Energy => "energy_shop", _ => "chip_shop" });
        OnboardingTablet.Show<PacksPage>().SelectPacks(currency);
    }

    /// <summary>False when the player sits at no game or has the tablet before him already: then nobody is called back.</summary>
    public bool OpenChipPacksFromSlot(Action? onClosed) =>
        The.Player.State is SimulationPlayer.States.InSlotMachine && OpenPacksFromInteraction(onClosed, Currency.Chips);

    public bool OpenEnergyPacksFromInteraction(Action? onClosed) => OpenPacksFromInteraction(onClosed, Currency.Energy);

    public void CloseChipPacksFromSlot() => CloseAtOnce(Currency.Chips);
    public void CloseEnergyPacksFromInteraction() => CloseAtOnce(Currency.Energy);

    bool OpenPacksFromInteraction(Action? onClosed, Currency currency)
    {
        if (isOpen)
            return false;
        (overScreen, interactionShopClosed) = (currency, onClosed);
        tabletPresentation.Level = CanvasLevels.TabletOverScreen;
        OpenPacks(currency);
        return true;
    }

    void CloseAtOnce(Currency currency)
    {
        if (overScreen != currency || Scene.IsClosing)
            return;
        CloseUI();
        tabletPresentation.FinishMotion();
    }

    void ReturnToInteraction()
    {
        var closed = interactionShopClosed;
        (overScreen, interactionShopClosed) = (null, null);
        tabletPresentation.Level = CanvasLevels.Tablet;
        closed?.Invoke();
    }

    /// <summary>Says that the cash is not enough for this price, and then shows where there is more.</summary>
    /// <param name="source">What the player wanted, in a word for the reports.</param>
    public void OfferMoneyPacks(string source, double price)
    {
        if (cashNotice is { IsPlaying: true })
            return;
        if (!CanOfferMoneyPacks)
        {
            Vibrations.Soft();
            if (!Services.HasStore)
                The.Toasts.OpenNotification("Not enough cash", 2, NotificationKind.Warning);
            return;
        }
        Deeds.Tell(new WalletFellShort("NoMoney", source, 1));
        Vibrations.Light();
        var fromTablet = isOpen;
        cashNotice ??= Scene.Add(new SlotInsufficientChipsNotice("Not enough cash notice", "Cash", "Not enough cash"));
        cashNotice.Play("Opening cash shop…", () =>
        {
            if (!CanOfferMoneyPacks || price > 0 && The.Cash.CanPay(price))
                return;
            if (isOpen)
                OnboardingTablet.Show<PacksPage>().SelectPacks(Currency.Cash);
            else if (!fromTablet && The.Player.IsFree && !OnboardingModalScope.AnyModalOpen)
                OpenMoneyPacksUI();
        });
    }
}

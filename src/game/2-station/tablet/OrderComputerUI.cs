using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Opens and closes the tablet. While it is open, the player can't walk and the day's timer stops. Its packs can also open on top of a
/// window or a casino game, and closing them leads back there.
/// </summary>
public sealed class OrderComputerUI(TabletShopPresentation tabletPresentation) : Component
{
    Hold? held;
    long openedInFrame;
    /// <summary>The currency that the player wants to buy while the tablet is on top of another screen. Otherwise null.</summary>
    Currency? overScreen;
    Action? interactionShopClosed;
    SlotInsufficientChipsNotice? cashNotice;

    /// <summary>While held, the player isn't offered any cash packs.</summary>
    public static Holds MoneyPacksHeld { get; } = Game.Holds();
    public static bool MoneyPacksOffered => The.Hud.cash.Shop != null && !MoneyPacksHeld.Any;

    /// <summary>True from opening until the tablet is completely out of sight.</summary>
    public bool isOpen { get; private set; }
    public TabletShopUI OnboardingTablet => tabletPresentation.Screen;
    public Button OnboardingCloseButton => tabletPresentation.CloseButton;
    public bool IsSlotShopVisible => overScreen == Currency.Chips;
    bool CanOfferMoneyPacks => MoneyPacksOffered && overScreen == null && !tabletPresentation.IsClosing;

    protected override void Created() => tabletPresentation.CloseButton.Clicked.Add(CloseUI);
    protected override void Started() => Run(tabletPresentation.Prewarm());

    // The key that opens the tablet also closes it, but not with the same press.
    protected override void Update()
    {
        var pressed = App.Input.WasPressed("shop") || OnboardingTablet.HarbourMode && App.Input.WasPressed("harbour");
        if (pressed && App.Frame != openedInFrame && OnboardingModalScope.Top?.Node == tabletPresentation)
            CloseUI();
    }

    /// <summary>Opens the tablet with the page that was shown last.</summary>
    /// <param name="view">What the player came for, as a word for the reports.</param>
    public void OpenUI(string view = "shop")
    {
        if (!isOpen || view != "shop")
            Deeds.Tell(new TabletOpened(view));
        PlayerView.Push(this, view == "shop" ? view : "tablet_" + view);
        if (!isOpen)
        {
            held = Hold.All(The.Player.playerScript.Occupy(SimulationPlayer.States.InOrderComputer), The.Day.HoldTimer(), The.Hud.Hide());
            OnboardingTablet.Goods.ScrollToTop();
        }
        (isOpen, openedInFrame) = (true, App.Frame);
        OnboardingTablet.ShowHarbour(view == "harbour");
        if (view == "shop" && OnboardingTablet.ShownPage is { ReturnsToMarket: true })
            OnboardingTablet.Select(TabletCategory.Market);
        tabletPresentation.Show();
        OnboardingModalScope.Watch(tabletPresentation, view);
    }

    public void OpenHarbourUI() => OpenUI("harbour");

    public void OpenFuelProductsUI()
    {
        OnboardingTablet.Select(TabletCategory.Fuel);
        OnboardingTablet.Goods.Select(TabletCategory.Fuel.Sections[0]);
        OpenUI();
    }

    /// <summary>Opens the tablet and scrolls to the card of this business.</summary>
    public void OpenExpandUI(string id)
    {
        OpenUI(StationExpansionCatalog.Find(id)!.atMarina && HarbourMarket.Orders != null ? "harbour" : "expand");
        OnboardingTablet.Show<TabletExpandPage>().Focus(id);
    }

    public void CloseUI()
    {
        PlayerView.Close(this);
        tabletPresentation.Hide(CompleteCloseComputerUI);
    }

    void CompleteCloseComputerUI()
    {
        isOpen = false;
        held?.Dispose();
        OnboardingTablet.ShowHarbour(false);
        ReturnToInteraction();
    }

    public void OpenMoneyPacksUI() => OpenPacks(Currency.Cash);
    public void OpenEnergyPacksUI() => OpenPacks(Currency.Energy);
    public void OpenChipPacksUI() => OpenPacks(Currency.Chips);

    void OpenPacks(Currency currency)
    {
        OpenUI(currency switch { Currency.Cash => "money_shop", Currency.Energy => "energy_shop", _ => "chip_shop" });
        OnboardingTablet.Show<PacksPage>().SelectPacks(currency);
    }

    /// <summary>Returns false if the player isn't at a casino game or the tablet is already open. Then onClosed is never called.</summary>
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

    /// <summary>Tells the player that there isn't enough cash for this price, then opens the cash packs if they are offered.</summary>
    /// <param name="source">What the player wanted, as a word for the reports.</param>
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
        Deeds.Tell(new BalanceTooLow("NoMoney", source, 1));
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

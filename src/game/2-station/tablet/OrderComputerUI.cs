using Tollaven.Engine;

namespace Tollaven;

/// <summary>Opens and closes the shop. While the player has the tablet before him he stands still, and so does the day.</summary>
public sealed partial class OrderComputerUI(TabletShopPresentation tabletPresentation) : Component
{
    Hold? held;
    long openedInFrame;

    /// <summary>The tablet is in use, until it is out of sight again.</summary>
    public bool isOpen { get; private set; }
    public TabletShopUI OnboardingTablet => tabletPresentation.Screen;
    public Button OnboardingCloseButton => tabletPresentation.CloseButton;

    protected override void Created() => tabletPresentation.CloseButton.Clicked.Add(CloseUI);
    protected override void Started() => Run(tabletPresentation.Prewarm());

    // The key that brought the tablet up puts it away, but not with the same press.
    protected override void Update()
    {
        var pressed = App.Input.WasPressed("shop") || OnboardingTablet.HarbourMode && App.Input.WasPressed("harbour");
        if (pressed && App.Frame != openedInFrame && OnboardingModalScope.Top?.Node == tabletPresentation)
            CloseUI();
    }

    /// <summary>Opens the tablet, which shows what it showed last.</summary>
    /// <param name="view">What the player came for, in a word for the reports.</param>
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
        if (view == "shop" && OnboardingTablet.ShownPage is { IsForErrand: true })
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

    /// <summary>Opens the tablet with the card of this business in sight.</summary>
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
}

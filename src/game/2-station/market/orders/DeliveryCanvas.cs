using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The card that the HUD shows while a delivery is on its way. It says what comes next and when, and has two buttons to get it now.
/// </summary>
public abstract class DeliveryCanvas : Element
{
    const float CardWidth = 420, CardHeight = 96, Gap = 14;
    const int AdvertSeconds = 20; // with less time left, watching an advert isn't worth it

    readonly Element ui, loadingCircle;
    readonly Label itemNameText, timerText;
    readonly DeliveryCardPresentation route;
    readonly AdvertButton adButton;
    readonly string adPlacement;
    readonly Button energyButton;
    readonly EnergyUser energyUser;

    protected DeliveryCanvas(string what, string icon, int energyCost, string adPlacement, bool fuel = false) : base(what)
    {
        var (now, advert) = ($"{what} now", $"{what} for an advert");
        this.adPlacement = adPlacement;
        Width = CardWidth;
        ui = Add(new Element { Active = false }.Put(0, 0, CardWidth, CardHeight));
        ui.Add(new Panel(HudSurfaces.TaskPill with { Radius = 30 }));
        ui.Add(new IconView(icon)).Put(22, 8, 40, 31);
        itemNameText = ui.Add(new CapitalsLabel("", StationUITheme.Hud(19, StationUITheme.HudInk) with { Wrap = true, Lines = 2 }))
            .Put(80, 10, 156, 50);
        timerText = ui.Add(new Label("", StationUITheme.Hud(19, StationUITheme.HudInk) with { EvenDigits = true })).Put(21, 39, 48, 22);
        route = ui.Add(new DeliveryCardPresentation(fuel)).Put(22, 63, 380, 24);

        adButton = ui.Add(new AdvertButton("", adPlacement, SpeedUpIfComing) { Name = advert, Key = advert, hiddenReason = "expired" })
            .Put(246, 12, 66, 46);
        loadingCircle = adButton.Add(new Spinner(24, Colour.White) { Anchor = Anchor.Centre, Offset = new(0, -2) });
        energyButton = ui.Add(new StationButton($"{energyCost}", Style.Buy, OnClickEnergyButton)
        {
            Name = now,
            Icon = "Energy",
            IconSize = 22,
            TextSize = 24,
            Key = now,
        }).Put(322, 12, 86, 46);
        energyUser = energyButton.Add(new EnergyUser(energyCost));
        Add(new EachFrame(Refresh));
    }

    /// <summary>The button that pays for an early delivery with energy. Null if the player has too little.</summary>
    public Button? AffordableButton => The.Energy.currencyAmount >= energyUser.energyToUse ? energyButton : null;

    /// <summary>Null if nothing is on its way.</summary>
    protected abstract string? ItemName { get; }
    protected abstract int SecondsLeft { get; }
    /// <summary>False if paying wouldn't make the delivery arrive any earlier.</summary>
    public virtual bool CanComeSooner => true;
    protected abstract void SpeedUp();

    void Refresh()
    {
        var name = ItemName;
        ui.Active = name != null;
        Height = ui.Active ? CardHeight + Gap : 0;
        if (name == null)
        {
            route.Forget();
            return;
        }
        var isHidden = OnboardingModalScope.AnyModalOpen || CheckoutPaymentScreens.AnyOpen || PlayerVisit.IsVisiting;
        ui.Opacity = isHidden ? 0 : 1;
        ui.Hit = isHidden ? Hit.BranchThrough : Hit.Through;
        itemNameText.Text = name;
        var left = SecondsLeft;
        energyButton.Active = CanComeSooner;
        adButton.Active = adButton.IsWaiting || CanComeSooner && (left >= AdvertSeconds || StationVip.Covers(adPlacement));
        route.Show(left);
        timerText.Show($"{left / 60:00}:{left % 60:00}");
        loadingCircle.Active = adButton.Disabled && Services.Settings.RewardedAds;
        adButton.Picture.Active = !loadingCircle.Active;
    }

    void OnClickEnergyButton()
    {
        // Energy is only spent if something is still on its way. Both changes are saved together.
        using var _ = StationPreferenceBatch.Begin();
        if (ItemName == null || !energyUser.TryUseEnergy())
            return;
        adButton.hiddenReason = "user_closed";
        Deeds.Tell(new DeliveryHurried(OfFuel: this is FuelOrderDeliveryCanvas));
        SpeedUp();
    }

    void SpeedUpIfComing()
    {
        if (ItemName != null)
            SpeedUp();
    }
}

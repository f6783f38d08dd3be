using Tollaven.Engine;

namespace Tollaven;

/// <summary>On the HUD while a box is on its way: what comes next, when, and two ways to have it now.</summary>
public sealed class OrderDeliveryCanvas : Element
{
    const string AdPlacement = "Get_delivery_quick_with_ad";
    const int EnergyCost = 1;

    readonly OrderManager orders;
    readonly Element ui;
    readonly Label itemNameText, timerText;
    readonly StationButton adButton, energyButton;
    readonly EnergyUser energyUser;
    OrderManager.Order? shown;

    public OrderDeliveryCanvas(OrderManager orders) : base("Delivery")
    {
        this.orders = orders;
        Game.App.Input.Keys["deliver now"] = ["G"];
        Game.App.Input.Keys["deliver for a spot"] = ["B"];
        this.Put(43, 190, 380, 68);
        ui = Add(new Element { Active = false });
        ui.Add(new Panel(HudSurfaces.TaskPill));
        ui.Add(new PictureView(StationUITheme.Icon("Truck")) { Sizing = Sizing.Visible }).Put(14, 13, 46, 40);
        itemNameText = ui.Add(new Label("", StationUITheme.Hud(17, StationUITheme.HudInk))).Put(72, 9, 150, 24);
        timerText = ui.Add(new Label("", StationUITheme.Hud(22, StationUITheme.HudInk) with { EvenDigits = true })).Put(72, 33, 80, 26);

        adButton = ui.Add(new StationButton("", Style.Secondary, OnClickAdButton) { Name = "Deliver for a spot", Icon = "Video", Key = "deliver for a spot" }).Put(232, 10, 62, 48);
        VipRewardBadge.Attach(adButton, AdPlacement);
        energyButton = ui.Add(new StationButton($"{EnergyCost}", Style.Buy, OnClickEnergyButton) { Name = "Deliver now", Icon = "Energy", TextSize = 24, Key = "deliver now" }).Put(302, 10, 66, 48);
        energyUser = energyButton.Add(new EnergyUser(EnergyCost));
        Add(new Watcher(this));
    }

    void Show(OrderManager.Order? order)
    {
        if (order != shown)
        {
            if (shown == null)
                JourneyAnalytics.RewardedOffer(AdPlacement);
            shown = order;
            ui.Active = order != null;
            itemNameText.Text = order?.data?.DisplayName ?? order?.itemName ?? "";
        }
        if (order == null)
            return;
        var left = (int)Math.Ceiling(orders.SecondsUntilDelivery(order));
        timerText.Show($"{left / 60:00}:{left % 60:00}");
        adButton.Disabled = AdMediationManager.Instance?.IsRewardedVideoAdAvailable(AdPlacement) != true;
    }

    void OnClickEnergyButton()
    {
        // Energy goes only for a box that comes earlier for it, and both are saved together.
        using var _ = StationPreferenceBatch.Begin();
        if (orders.nearestOrder != null && energyUser.TryUseEnergy())
            orders.SpeedUpNearestOrderAndSave();
    }

    void OnClickAdButton()
    {
        var ads = AdMediationManager.Instance!;
        AdMediationManager.RewardSuccess.Add(RewardSuccess);
        AdMediationManager.RewardHidden.Add(StopListening);
        ads.ShowRewardedAd(AdPlacement);
    }

    void RewardSuccess() => orders.SpeedUpNearestOrderAndSave();

    void StopListening()
    {
        AdMediationManager.RewardSuccess.Remove(RewardSuccess);
        AdMediationManager.RewardHidden.Remove(StopListening);
    }

    sealed class Watcher(OrderDeliveryCanvas canvas) : Component
    {
        protected override void Update() => canvas.Show(canvas.orders.nearestOrder);
        protected override void Disabled() => canvas.StopListening();
    }
}

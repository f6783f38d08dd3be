using Tollaven.Engine;

namespace Tollaven;

/// <summary>On the HUD while something is on its way: what comes next, when, and two ways to have it now.</summary>
public abstract class DeliveryCanvas : Element
{
    const int EnergyCost = 1;
    const float Pitch = 76; // from one of them to the next

    readonly string adPlacement;
    readonly Element ui;
    readonly Label itemNameText, timerText;
    readonly StationButton adButton;
    readonly EnergyUser energyUser;
    bool speedUpWithEnergy;

    protected DeliveryCanvas(string what, string icon, string adPlacement, string energyKey, string adKey) : base(what)
    {
        this.adPlacement = adPlacement;
        var (now, spot) = ($"{what} now", $"{what} for a spot");
        (Game.App.Input.Keys[now], Game.App.Input.Keys[spot]) = ([energyKey], [adKey]);
        Size = new(380, 0);
        ui = Add(new Element { Active = false }.Put(0, 0, 380, 68));
        ui.Add(new Panel(HudSurfaces.TaskPill));
        ui.Add(new PictureView(StationUITheme.Icon(icon)) { Sizing = Sizing.Visible }).Put(14, 13, 46, 40);
        itemNameText = ui.Add(new Label("", StationUITheme.Hud(17, StationUITheme.HudInk))).Put(72, 9, 150, 24);
        timerText = ui.Add(new Label("", StationUITheme.Hud(22, StationUITheme.HudInk) with { EvenDigits = true })).Put(72, 33, 80, 26);

        adButton = ui.Add(new StationButton("", Style.Secondary, OnClickAdButton) { Name = spot, Icon = "Video", Key = spot }).Put(232, 10, 62, 48);
        VipRewardBadge.Attach(adButton, adPlacement);
        var energyButton = ui.Add(new StationButton($"{EnergyCost}", Style.Buy, OnClickEnergyButton) { Name = now, Icon = "Energy", TextSize = 24, Key = now }).Put(302, 10, 66, 48);
        energyUser = energyButton.Add(new EnergyUser(EnergyCost));
        Add(new Watcher(this));
    }

    /// <summary>Null while nothing is on its way.</summary>
    protected abstract string? ItemName { get; }
    protected abstract double SecondsLeft { get; }
    protected abstract void SpeedUp();

    void Refresh()
    {
        var name = ItemName;
        if (ui.Active != (name != null))
        {
            ui.Active = name != null;
            Size = new(380, ui.Active ? Pitch : 0);
            if (ui.Active)
                JourneyAnalytics.RewardedOffer(adPlacement);
            else
                VeltrixTracking.RewardedOfferHidden(adPlacement, speedUpWithEnergy ? "user_closed" : "expired");
        }
        if (name == null)
            return;
        itemNameText.Show($"{name}");
        var left = (int)Math.Ceiling(SecondsLeft);
        timerText.Show($"{left / 60:00}:{left % 60:00}");
        adButton.Disabled = AdMediationManager.Instance?.IsRewardedVideoAdAvailable(adPlacement) != true;
    }

    void OnClickEnergyButton()
    {
        // Energy goes only for what comes earlier for it, and both are saved together.
        using var _ = StationPreferenceBatch.Begin();
        if (ItemName == null || !energyUser.TryUseEnergy())
            return;
        speedUpWithEnergy = true;
        SpeedUp();
    }

    void OnClickAdButton()
    {
        var ads = AdMediationManager.Instance!;
        AdMediationManager.RewardSuccess.Add(RewardSuccess);
        AdMediationManager.RewardHidden.Add(StopListening);
        ads.ShowRewardedAd(adPlacement);
    }

    void RewardSuccess()
    {
        if (ItemName != null)
            SpeedUp();
    }

    void StopListening()
    {
        AdMediationManager.RewardSuccess.Remove(RewardSuccess);
        AdMediationManager.RewardHidden.Remove(StopListening);
    }

    sealed class Watcher(DeliveryCanvas canvas) : Component
    {
        protected override void Update() => canvas.Refresh();
        protected override void Disabled() => canvas.StopListening();
    }
}

/// <summary>The next box.</summary>
public sealed class OrderDeliveryCanvas(OrderManager orders) : DeliveryCanvas("Deliver", "Truck", "Get_delivery_quick_with_ad", "G", "B")
{
    protected override string? ItemName => orders.nearestOrder is { } order ? order.data?.DisplayName ?? order.itemName : null;
    protected override double SecondsLeft => orders.SecondsUntilDelivery(orders.nearestOrder!);
    protected override void SpeedUp() => orders.SpeedUpNearestOrderAndSave();
}

/// <summary>The tanker.</summary>
public sealed class FuelOrderDeliveryCanvas() : DeliveryCanvas("Deliver fuel", "Fuel", "Get_fuel_delivery_quick_with_ad", "J", "K")
{
    static Truck? Truck => FuelManager.Instance?.truck;

    protected override string? ItemName => Truck is { GetTruckState: Truck.States.Coming } ? "EN ROUTE" : null;
    protected override double SecondsLeft => Truck!.SecondsUntilArrival;
    protected override void SpeedUp() => Truck!.SetToStationFast();
}

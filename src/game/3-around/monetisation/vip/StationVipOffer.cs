using Tollaven.Engine;

namespace Tollaven;

/// <summary>Opens the VIP pass's window when the player presses its launcher, and once a day when a gift is waiting.</summary>
public sealed class StationVipOffer(Launcher launcher) : Component
{
    const string GiftPromptKey = "VIP.GiftPromptDay";
    const double Interval = 0.25, QuietBeforeGift = 3;

    readonly Throttle checks = new(Interval);
    VipWindow? window;
    double quietSince;

    static bool Sellable => Purchases.CanSell(VipPlan.Weekly.Id) || Purchases.CanSell(VipPlan.Monthly.Id);
    public static bool CanSuggest => !StationVip.IsActive && Sellable;

    protected override void Created()
    {
        launcher.Opens(OpenFromLauncher);
        launcher.Add(new LimitedOfferLauncherView(launcher));
        launcher.Active = false;
        quietSince = App.Real.Now;
    }

    protected override void Update()
    {
        if (!StationLimitedOffers.QuietForPopup)
            quietSince = App.Real.Now;
        launcher.Active &= StationLimitedOffers.ShowsLaunchers;
        if (!checks.Allows(App.Real))
            return;
        RefreshLauncher();
        PromptGift();
    }

    void RefreshLauncher()
    {
        var visible = StationLimitedOffers.ShowsLaunchers && !SimulationOnboarding.LessonCardUp
            && (StationVip.IsActive || ForcedAds.AreForcedAdsUnlocked && Sellable);
        launcher.Active = visible;
        launcher.Mark = StationVip.GiftWaiting ? "!" : "";
        VeltrixTracking.ButtonVisible("shop", "vip_pass", visible);
    }

    void PromptGift()
    {
        if (App.Real.Now - quietSince >= QuietBeforeGift && StationVip.GiftWaiting && StationLimitedOffers.MaySuggest &&
            StationVip.IsOver(GiftPromptKey))
            TryOpen("daily_gift");
    }

    /// <summary>Call this when the player has seen today's gift. Then the window no longer opens automatically today.</summary>
    internal static void MarkGiftPrompted() => Game.Store.Set(GiftPromptKey, StationVip.Today);

    void OpenFromLauncher()
    {
        VeltrixTracking.Button("clicked", "shop", "vip_pass");
        Vibrations.Soft();
        TryOpen("launcher");
    }

    public bool TryOpen(string trigger)
    {
        if (OnboardingModalScope.AnyModalOpen && window is not { Active: true })
            return false;
        window ??= Scene.Add(new VipWindow());
        window.Open(trigger);
        return true;
    }
}

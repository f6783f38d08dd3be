using Tollaven.Engine;

namespace Tollaven;

/// <summary>Store, spots and the VIP pass, and the stand-ins that answer for the world outside.</summary>
public sealed class MonetisationArea : Area, IOnTablet
{
    public override KeyBinding[] Keys =>
    [
        new("offer", "O"),
        new("vip", "V"),
        new("take it", "E", "Return") { In = "offers and store" },
    ];

    public TabletEntry[] TabletEntries =>
    [
        new("Packs", "Cash", 60) { Page = () => new PacksPage() },
        new("Remove Ads", "NoAds", 70) { Fit = PacksPage.FitRemoveAds },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Services", "Watch_Spot") { Run = () => AdMediationManager.Instance?.TryShowRewardedAd("Debug") },
        new("Services", "Casino_Left") { Run = () => AdMediationManager.Instance?.OnCasinoExited() },
        new("Services", "buy") { Set = Purchases.Buy },
        new("Services", "Interstitial_Due") { Run = () => AdMediationManager.Instance?.MakeInterstitialDue() },
        new("Services", "network")
        {
            Value = () => ConnectionWatch.Instance?.Unplugged == false,
            Set = value => ConnectionWatch.Instance?.Unplugged = !IsOn(value),
        },
        new("Services", "store")
        {
            Value = () => Services.Store is SandboxStore,
            Set = value =>
            {
                Services.Store = IsOn(value) ? new SandboxStore() : new ClosedStore();
                Purchases.Changed.Raise();
            },
        },
        new("Services", "ads")
        {
            Value = () => AdMediationManager.ForcedAds,
            Set = value => AdMediationManager.Instance?.SetForcedAds(IsOn(value)),
        },
        new("Services", "vip")
        {
            Value = () => StationVip.IsActive,
            SetNumber = days => StationVip.Extend(Game.App.Calendar.Utc.AddDays(days)),
        },
    ];

    public override void Start(Scene lasting) => Services.Start();

    // The owner's story ends with the first way out of the casino.
    public override void SkipLessons(Store store) => store.Set(AdMediationManager.CasinoExitAdsUnlockedKey, true);

    internal static bool IsOn(string value) => value is "on" or "1" or "True";
}

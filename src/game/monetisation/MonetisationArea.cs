using Tollaven.Engine;

namespace Tollaven;

/// <summary>Store, adverts and the VIP pass, and the stand-ins that answer for the world outside.</summary>
public sealed class MonetisationArea : Area, IOnTablet
{
    public override KeyBinding[] Keys =>
    [
        new("offer", "O"),
        new("vip", "V"),
        new("take it", "E", "Return") { In = "offers and store" },
        new("manage subscription", "M") { In = "offers and store" },
    ];

    public TabletEntry[] TabletEntries =>
    [
        new("Packs", "Cash", 60) { Page = () => new PacksPage(), Fit = PacksPage.FitPacks },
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
            SetSwitch = on => ConnectionWatch.Instance?.Unplugged = !on,
        },
        new("Services", "store")
        {
            Value = () => Services.Store is SandboxStore,
            SetSwitch = on =>
            {
                Services.Store = on ? new SandboxStore() : new ClosedStore();
                Purchases.Changed.Raise();
            },
        },
        new("Services", "ads")
        {
            Value = () => AdMediationManager.ForcedAds,
            SetSwitch = on => AdMediationManager.Instance?.SetForcedAds(on),
        },
        new("Services", "vip")
        {
            Value = () => StationVip.IsActive,
            SetNumber = days => StationVip.Extend(Game.App.Calendar.Utc.AddDays(days)),
        },
    ];

    public override void Reset() => Services.Reset();

    public override void Start(Scene lasting)
    {
        var node = lasting.Add(new Node("Store and adverts"));
        node.Add(new AdMediationManager());
        node.Add(new ConnectionWatch());
        node.Add(new Purchases());
        node.Every(1, StationVip.Tick);
    }

    // The owner's story ends with the first way out of the casino.
    public override void SkipLessons(Store store) => store.Set(AdMediationManager.CasinoExitAdsUnlockedKey, true);
}

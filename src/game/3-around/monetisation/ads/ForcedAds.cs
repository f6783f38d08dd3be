using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides whether the player sees forced adverts. There are three kinds: <see cref="InterstitialAds"/>, <see cref="BannerAds"/> and
/// <see cref="AppOpenAds"/>.
/// </summary>
public sealed class ForcedAds : Singleton<ForcedAds>
{
    public const string CasinoExitAdsUnlockedKey = "Ads.CasinoExitUnlocked";

    bool lastAdsRemoved;

    /// <summary>Raised when the player may have started or stopped seeing forced adverts.</summary>
    public static Signal Changed { get; } = Game.Signal();

    public static bool AdsRemoved => Adverts.NoAdsBought || StationVip.IsActive;
    /// <summary>New players see no banner before their first visit to the casino.</summary>
    public static bool AreForcedAdsUnlocked => Game.Store.Get(CasinoExitAdsUnlockedKey, false);
    /// <summary>True if forced adverts are switched on and the player hasn't paid to remove them.</summary>
    public static bool MayForce => Adverts.Forced && !AdsRemoved && !AdMediationManager.ReviewMode;
    /// <summary>True if forced adverts really appear. New players don't see any yet.</summary>
    public static bool SeesForcedAds => MayForce && (AreForcedAdsUnlocked || InterstitialAds.AreInterstitialsUnlocked);

    static bool AreLoading => SeesForcedAds && (AdMediationManager.HasStarted
        ? The.BannerAds.IsLoading || The.InterstitialAds.IsLoading
        : PrivacyFlow.CanRequestAds || The.Privacy.State.Busy);

    protected override void Created()
    {
        base.Created();
        lastAdsRemoved = AdsRemoved;
        Adverts.Loading.While(() => AreLoading);
        Adverts.Removed.Add(OnAdFreeChanged);
        StationVip.Changed.Add(OnAdFreeChanged);
        AdMediationManager.ServiceStarted.Add(Changed.Raise);
        Deeds.Hear<CasinoExited>(_ => Unlock());
    }

    public static void SetForcedAds(bool on)
    {
        Adverts.Forced = on;
        Changed.Raise();
        Purchases.Changed.Raise();
    }

    void OnAdFreeChanged()
    {
        if (lastAdsRemoved == AdsRemoved)
            return;
        lastAdsRemoved = AdsRemoved;
        Changed.Raise();
    }

    /// <summary>Lets the banner appear from now on.</summary>
    public void Unlock()
    {
        if (AreForcedAdsUnlocked)
            return;
        App.Store.Set(CasinoExitAdsUnlockedKey, true);
        StationPreferenceBatch.Save();
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides whether this player sees adverts that he didn't ask for. They are of three kinds, each with a component of its own here.
/// </summary>
public sealed class ForcedAds : Singleton<ForcedAds>
{
    public const string CasinoExitAdsUnlockedKey = "Ads.CasinoExitUnlocked";

    bool lastAdsRemoved;

    /// <summary>They were switched on or bought off, or the pass has begun or ended.</summary>
    public static Signal Changed { get; } = Game.Signal();

    public static bool AdsRemoved => Adverts.NoAdsBought || StationVip.IsActive;
    /// <summary>A new player is left in peace until he has seen the casino.</summary>
    public static bool AreForcedAdsUnlocked => Game.Store.Get(CasinoExitAdsUnlockedKey, false);
    /// <summary>They are switched on, and he has not paid to be rid of them.</summary>
    public static bool MayForce => Adverts.Forced && !AdsRemoved && !AdMediationManager.ReviewMode;
    /// <summary>And he has settled in.</summary>
    public static bool SeesForcedAds => MayForce && (AreForcedAdsUnlocked || InterstitialAds.AreInterstitialsUnlocked);

    static bool AreLoading => SeesForcedAds && (AdMediationManager.HasStarted
        ? BannerAds.Active is { IsLoading: true } || InterstitialAds.Active is { IsLoading: true }
        : PrivacyFlow.CanRequestAds || PrivacyFlow.Active is { State.Busy: true });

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

    /// <summary>The player has settled in.</summary>
    public void Unlock()
    {
        if (AreForcedAdsUnlocked)
            return;
        App.Store.Set(CasinoExitAdsUnlockedKey, true);
        StationPreferenceBatch.Save();
    }
}

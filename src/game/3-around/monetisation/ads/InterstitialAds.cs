/*
 * Each frame, Update asks InterstitialTimer whether an advert is due, tracks how long the player
 * has been undisturbed, and then shows the advert or notes that none is loaded. The FullscreenAd
 * passes its progress to Follow, which loads the next advert, counts the displayed ones and raises
 * InterstitialDismissed. ShownOnceKey in the store switches from the timer's rule for the first
 * advert to its rule for later ones.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows interstitials: forced adverts that appear between the player's actions, from the second day on. An interstitial that is due
/// waits for a quiet moment.
/// </summary>
public sealed class InterstitialAds : Singleton<InterstitialAds>
{
    public const string InterstitialsUnlockedKey = "Ads.InterstitialsUnlocked";
    const string ShownOnceKey = "InterShowedOnce";
    const double LeastBetweenBlockedReports = 60;

    readonly FullscreenAd ad = new(AdKind.Interstitial, () => ForcedAds.MayForce && AreInterstitialsUnlocked);
    readonly InterstitialTimer timer = new();
    string placement = "interval";
    /// <summary>
    /// True from Displayed until Hidden or DisplayFailed, so a Hidden without a display before it
    /// doesn't raise InterstitialDismissed.
    /// </summary>
    bool displayed;
    /// <summary>
    /// Real time at which the current quiet moment began, or null while something disturbs it.
    /// </summary>
    double? quietSince;
    double nextBlockedAdCheck;

    /// <summary>Raised when the player closes an interstitial.</summary>
    public static Signal InterstitialDismissed { get; } = Game.Signal();

    /// <summary>
    /// Without its own key, this also holds for players who have the casino unlock and have already
    /// been shown an interstitial.
    /// </summary>
    public static bool AreInterstitialsUnlocked =>
        Game.Store.Get(InterstitialsUnlockedKey, false) || ForcedAds.AreForcedAdsUnlocked && HasShown;
    static bool HasShown => Game.Store.Get(ShownOnceKey, false);
    static string NextPlacement => HasShown ? "interval" : "first";

    public bool IsLoading => ad.IsLoading;

    /// <summary>Why an interstitial that is due doesn't appear yet, in the words of the reports.</summary>
    string WaitReason =>
        !ForcedAds.MayForce ? "no_ads"
        : !App.HasFocus ? "unfocused"
        : QuietMoment.Occupation ?? (ad.IsLoaded && PrivacyFlow.CanShowAds ? "quiet" : "not_loaded");

    protected override void Created()
    {
        base.Created();
        Add(timer);
        Add(ad).Progressed.Add(Follow);
        Adverts.BannerHidden.While(() => ad.IsShowing);
        ForcedAds.Changed.Add(LoadMissing);
    }

    protected override void Update()
    {
        if (!AreInterstitialsUnlocked && InterstitialTimer.HasReachedDayTwo)
            Unlock();
        var isDue = AreInterstitialsUnlocked && Adverts.Forced && (HasShown ? timer.IsNextDue : timer.IsFirstDue);
        var reason = isDue ? WaitReason : null;
        // Players who may not be shown forced adverts count as not due here, though the reason is
        // still passed on.
        JourneyAnalytics.InterstitialPacing(isDue && reason != "no_ads", Adverts.Fullscreen.Any, reason);

        // The first interstitial must be due before a quiet moment counts. Later ones may appear as soon as they are due.
        if ((isDue || HasShown) && App.HasFocus && QuietMoment.Occupation == null)
            quietSince ??= App.Real.Now;
        else
            quietSince = null;
        // While quietSince is null the comparison is false, so its negation returns. Turning it
        // round to "less than" would let null through and show an advert in the middle of play.
        if (!isDue || ad.IsShowing || !(App.Real.Now - quietSince >= QuietMoment.Seconds))
            return;
        // An advert that is loaded but not ready gets neither a report nor a showing, and is
        // looked at again in the next frame.
        if (!ad.IsLoaded)
            ReportBlocked();
        else if (ad.IsReady)
            Show();
    }

    /// <summary>For developers: the next interstitial only waits for a quiet moment.</summary>
    public void MakeInterstitialDue()
    {
        // Set before SetForcedAds, which raises Changed and so leads to LoadMissing: the advert's
        // condition reads this key.
        App.Store.Set(InterstitialsUnlockedKey, true);
        timer.MakeDue();
        ForcedAds.SetForcedAds(true);
    }

    void Unlock()
    {
        App.Store.Set(InterstitialsUnlockedKey, true);
        StationPreferenceBatch.Save();
        ad.Load();
    }

    void LoadMissing()
    {
        // Changed is also raised when the advert service starts, so this can begin the first load
        // as well as replace a missing advert.
        if (!ad.IsLoaded && !ad.IsLoading)
            ad.Load();
    }

    void ReportBlocked()
    {
        if (App.Game.Now < nextBlockedAdCheck)
            return;
        // At least 60 seconds of game time pass between checks: an interval of 45 gives 60, one of
        // 180 gives 180. The wait starts over even if the line below finds nothing to report.
        nextBlockedAdCheck = App.Game.Now + Math.Max(LeastBetweenBlockedReports, InterstitialTimer.Interval);
        if (!ForcedAds.AdsRemoved)
            return;
        VeltrixTracking.AdBlocked("interstitial", NextPlacement);
        JourneyAnalytics.InterstitialBlockedByNoAds(NextPlacement);
    }

    void Show()
    {
        // Kept for the whole showing, because CountAndReport sets ShownOnceKey. After that
        // NextPlacement would say "interval" even for the first advert.
        placement = NextPlacement;
        VeltrixTracking.AdShowRequested("interstitial");
        ad.Show();
    }

    void Follow(AdNews news)
    {
        switch (news.Step)
        {
            case AdStep.LoadFailed:
                JourneyAnalytics.InterstitialLoadFailed(news.Code ?? "unknown");
                ad.LoadLater();
                break;
            case AdStep.Displayed:
                displayed = true;
                CountAndReport();
                // Fetches the next advert while this one is still on the screen.
                ad.Load();
                break;
            case AdStep.Clicked:
                JourneyAnalytics.Ad(AdAction.Clicked, AdType.Interstitial, placement);
                break;
            case AdStep.Hidden:
                VeltrixTracking.AdFinished();
                JourneyAnalytics.InterstitialClosed();
                if (displayed)
                    InterstitialDismissed.Raise();
                displayed = false;
                break;
            // ShownOnceKey stays as it was, so a first interstitial that fails to appear is still
            // "first" at the next try.
            case AdStep.DisplayFailed:
                JourneyAnalytics.Ad(AdAction.FailedShow, AdType.Interstitial, placement, AdError.Unknown);
                VeltrixTracking.AdFinished();
                displayed = false;
                break;
        }
    }

    void CountAndReport()
    {
        using var _ = StationPreferenceBatch.Begin();
        JourneyAnalytics.Ad(AdAction.Show, AdType.Interstitial, placement);
        App.Store.Set(ShownOnceKey, true);
        App.Store.Set(JourneyAnalytics.InterCountKey, App.Store.Get(JourneyAnalytics.InterCountKey, 0) + 1);
        StationPreferenceBatch.Save();
        JourneyAnalytics.InterstitialShown(placement);
        LogManager.SendInterstitialSteps();
    }
}

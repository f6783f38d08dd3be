using Tollaven.Engine;

namespace Tollaven;

// The spot for a player who brings the window back after he has minimised it.
public sealed partial class AdMediationManager
{
    const double FocusPatience = 1; // a window is back a moment before it has the keys again

    bool appOpenShowing;
    /// <summary>Seconds for which the player has stood free, not counting those in which he looked elsewhere.</summary>
    double stoodFree;

    void WatchForAppOpen()
    {
        if (!ForcedAds || Occupation != null)
            stoodFree = 0;
        else if (App.HasFocus && !App.IsPaused)
            stoodFree += App.Real.Delta;
    }

    void OnPauseChanged(bool paused)
    {
        if (!paused && MayForce)
            Run(ShowOpenAppIfReady());
    }

    IEnumerator<Wait> ShowOpenAppIfReady()
    {
        var giveUp = App.Real.Now + FocusPatience;
        yield return Wait.Until(() => App.HasFocus && PrivacyFlow.CanShowAds || App.Real.Now > giveUp);
        if (!sdkInitialized || !MayForce || FullscreenAdOpen || !App.HasFocus || stoodFree < QuietSeconds || !PrivacyFlow.CanShowAds)
            yield break;
        appOpenShowing = Service.IsReady(AdKind.AppOpen);
        if (appOpenShowing)
            Service.Show(AdKind.AppOpen);
        else
            LoadAppOpen();
    }

    void LoadAppOpen()
    {
        if (sdkInitialized && MayForce && PrivacyFlow.CanLoadAds)
            Service.Load(AdKind.AppOpen);
    }

    void HearOfAppOpen(AdStep step)
    {
        if (step is not (AdStep.Hidden or AdStep.DisplayFailed))
            return;
        (appOpenShowing, lastIntersitialTime) = (false, App.Game.Now);
        if (step == AdStep.Hidden)
            LoadBanner();
        LoadAppOpen();
    }
}

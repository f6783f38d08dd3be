using Tollaven.Engine;

namespace Tollaven;

/// <summary>The advert for a player who brings the window back after he has minimised it.</summary>
public sealed class AppOpenAds : Singleton<AppOpenAds>
{
    const double FocusPatience = 1; // a window is back a moment before it has the keys again

    /// <summary>Seconds for which the player has stood free, not counting those in which he looked elsewhere.</summary>
    double stoodFree;

    public bool IsShowing { get; private set; }

    protected override void Created()
    {
        base.Created();
        Adverts.Fullscreen.While(() => IsShowing);
        AdMediationManager.News.Add(Hear);
        ForcedAds.Changed.Add(Load);
        App.PauseChanged.Add(OnPauseChanged);
    }

    protected override void Destroyed() => App.PauseChanged.Remove(OnPauseChanged);

    protected override void Update()
    {
        if (!Adverts.Forced || InterstitialAds.Occupation != null)
            stoodFree = 0;
        else if (App.HasFocus && !App.IsPaused)
            stoodFree += App.Real.Delta;
    }

    void OnPauseChanged(bool paused)
    {
        if (!paused && ForcedAds.MayForce)
            Run(ShowOpenAppIfReady());
    }

    IEnumerator<Wait> ShowOpenAppIfReady()
    {
        var giveUp = App.Real.Now + FocusPatience;
        yield return Wait.Until(() => App.HasFocus && PrivacyFlow.CanShowAds || App.Real.Now > giveUp);
        if (!AdMediationManager.HasStarted || !ForcedAds.MayForce || Adverts.Fullscreen.Any || !App.HasFocus ||
            stoodFree < InterstitialAds.QuietSeconds || !PrivacyFlow.CanShowAds)
            yield break;
        IsShowing = Services.Ads.IsReady(AdKind.AppOpen);
        if (IsShowing)
            Services.Ads.Show(AdKind.AppOpen);
        else
            Load();
    }

    void Load()
    {
        if (AdMediationManager.HasStarted && ForcedAds.MayForce && PrivacyFlow.CanLoadAds)
            Services.Ads.Load(AdKind.AppOpen);
    }

    void Hear(AdNews news)
    {
        if (news is not { Kind: AdKind.AppOpen, Step: AdStep.Hidden or AdStep.DisplayFailed })
            return;
        IsShowing = false;
        The.InterstitialAds.RestartInterval();
        if (news.Step == AdStep.Hidden)
            The.BannerAds.Load();
        Load();
    }
}

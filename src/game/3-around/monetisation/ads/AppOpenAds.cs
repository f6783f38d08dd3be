using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows a forced advert when the player brings the window back after minimising it.</summary>
public sealed class AppOpenAds : Singleton<AppOpenAds>
{
    const double FocusPatience = 1; // seconds; a restored window needs a moment until it has the focus

    // Without consent, loading isn't tried again later. The next time the window comes back is early enough.
    readonly FullscreenAd ad = new(AdKind.AppOpen, () => ForcedAds.MayForce && PrivacyFlow.CanLoadAds);

    /// <summary>Seconds for which the player has been free. Time in other programs doesn't count.</summary>
    double freeSeconds;

    public bool IsShowing => ad.IsShowing;

    protected override void Created()
    {
        base.Created();
        Add(ad).Progressed.Add(Follow);
        ForcedAds.Changed.Add(ad.Load);
        App.PauseChanged.Add(OnPauseChanged);
    }

    protected override void Destroyed() => App.PauseChanged.Remove(OnPauseChanged);

    protected override void Update()
    {
        if (!Adverts.Forced || QuietMoment.Occupation != null)
            freeSeconds = 0;
        else if (App.HasFocus && !App.IsPaused)
            freeSeconds += App.Real.Delta;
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
        if (!App.HasFocus || !PrivacyFlow.CanShowAds || Adverts.Fullscreen.Any || freeSeconds < QuietMoment.Seconds)
            yield break;
        if (ad.IsReady)
            ad.Show();
        else
            ad.Load();
    }

    static void Follow(AdNews news)
    {
        if (news.Step == AdStep.Hidden)
            The.BannerAds.Load();
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Asks for a rating in quiet moments, once the player knows the game. It stops asking when the player has agreed.</summary>
public sealed class RateUsManager : Singleton<RateUsManager>
{
    const string ReviewShownKey = "InAppReviewIsShowed";

    const float FirstReviewDelay = 300, RepeatReviewInterval = 600, QuietSeconds = 5; // seconds

    RateUsWindow? window;
    double sessionPlayTime, nextReviewTime = FirstReviewDelay;
    float quietFor;

    // Without a place to leave a rating, the button would do nothing.
    bool MayAsk => Services.Review.IsAvailable && App.Store.Get(ReviewShownKey, 0) != 1;

    protected override void Update()
    {
        var isPlaying = MayAsk && CasinoIntro.HasCompleted;
        if (isPlaying)
            sessionPlayTime += App.Game.Delta;
        quietFor = isPlaying && StationLimitedOffers.QuietForPopup ? quietFor + App.Real.Delta : 0;
        if (sessionPlayTime >= nextReviewTime && quietFor >= QuietSeconds)
            ShowRateUsPanel();
    }

    public void ShowRateUsPanel()
    {
        while (nextReviewTime <= sessionPlayTime)
            nextReviewTime += RepeatReviewInterval;
        (window ??= Scene.Add(new RateUsWindow(OnClickRateUsBtn))).Open();
    }

    void OnClickRateUsBtn()
    {
        VeltrixTracking.PopupAccepted(RateUsWindow.View);
        window!.Close();
        App.Store.Set(ReviewShownKey, 1);
        StationPreferenceBatch.SaveSoon();
        App.Log.Info("Review - Request");
        Services.Review.Ask();
    }
}

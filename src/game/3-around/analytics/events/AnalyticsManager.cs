using Tollaven.Engine;

namespace Tollaven;

/// <summary>Starts the analytics services, fetches the remote values once per run, and reports how long each session lasted.</summary>
public sealed class AnalyticsManager(IRemoteConfig remote) : Singleton<AnalyticsManager>
{
    /// <summary>The remote values and saved games use this spelling, so don't correct it.</summary>
    const string FrequencyKey = "intersitialFreq";
    const float DefaultFrequency = 120;

    double sessionStartTime;

    /// <summary>Seconds between two interstitials. This is the last valid remote value, even if it comes from an earlier run.</summary>
    public static float InterstitialFrequency =>
        Game.Store.Get(FrequencyKey, DefaultFrequency) is > 0 and < float.PositiveInfinity and var seconds ? seconds : DefaultFrequency;

    protected override void Enabled()
    {
        App.PauseChanged.Add(OnPause);
        App.Quitting.Add(OnQuitting);
    }

    protected override void Disabled()
    {
        App.PauseChanged.Remove(OnPause);
        App.Quitting.Remove(OnQuitting);
    }

    protected override void Started()
    {
        sessionStartTime = App.Game.Now;
        Run(StartEventAnalytics());
        Run(StartCloudAnalytics());
    }

    static IEnumerator<Wait> StartEventAnalytics()
    {
        while (!Services.Events.IsReady)
            yield return Wait.Frame;
        RevenueDimensions.SetFrequency(InterstitialFrequency);
    }

    IEnumerator<Wait> StartCloudAnalytics()
    {
        while (!Services.Cloud.IsReady)
            yield return Wait.Frame;
        JourneyAnalytics.SetCloudAnalyticsReady();
        remote.Fetch(ApplyRemoteValues);
    }

    void ApplyRemoteValues(IReadOnlyDictionary<string, string>? values)
    {
        if (IsDestroyed)
            return;
        var seconds = InterstitialFrequency;
        if (values != null)
        {
            var text = values.GetValueOrDefault(FrequencyKey, "");
            seconds = text == "" ? DefaultFrequency : RevenuePolicy.Frequency(text) ?? seconds;
        }
        if (seconds != InterstitialFrequency)
        {
            App.Store.Set(FrequencyKey, seconds);
            StationPreferenceBatch.Save();
            RevenueDimensions.SetFrequency(seconds);
        }
        JourneyAnalytics.CloudEvent("monetization_config_applied", "interstitial_seconds", (double)seconds);
    }

    void OnPause(bool paused)
    {
        if (paused)
            TrackPlaytime();
        sessionStartTime = App.Game.Now;
    }

    // If the game is minimised, the session has already been reported.
    void OnQuitting()
    {
        if (!App.IsPaused)
            TrackPlaytime();
    }

    void TrackPlaytime() => JourneyAnalytics.Send("Session:Duration", Math.Round(App.Game.Now - sessionStartTime));
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Starts the reports, takes over the remote values once in each run, and tells how long each stretch of play lasted.</summary>
public sealed class AnalyticsManager(IRemoteConfig remote) : Singleton<AnalyticsManager>
{
    /// <summary>Among the remote values and in saved games, spelt just so.</summary>
    const string FrequencyKey = "intersitialFreq";
    const float DefaultFrequency = 120;

    double sessionStartTime;

    /// <summary>Seconds from one interstitial to the next: the last good value, also of an earlier run.</summary>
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

    // The stretch of a minimised game has been told.
    void OnQuitting()
    {
        if (!App.IsPaused)
            TrackPlaytime();
    }

    void TrackPlaytime() => JourneyAnalytics.Send("Session:Duration", Math.Round(App.Game.Now - sessionStartTime));
}

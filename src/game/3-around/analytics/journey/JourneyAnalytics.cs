using Tollaven.Engine;
using static Tollaven.EventIds;

namespace Tollaven;

/// <summary>Reports the player's progress. Reports that fail never disturb the game.</summary>
public static partial class JourneyAnalytics
{
    const double RepeatNoticeAfter = 10; // seconds before the same toast is reported again
    const int MostPendingCloudEvents = 100; // kept until the cloud service has started

    static readonly Dictionary<string, double> noticeSent = [];
    static readonly List<(string Name, Dictionary<string, object> Data)> cloudAnalyticsPending = [];
    static JourneyWatch watch = null!;
    static bool cloudAnalyticsReady, failureLogged;

    /// <summary>Held if the saved game contains something that a new player can't have.</summary>
    public static Holds PlayedBefore { get; } = Game.Holds();
    public static bool ExistingSaveAtBoot { get; private set; }
    public static JourneySteps Steps { get; private set; } = null!;
    internal static ResourceLedger Ledger { get; private set; } = null!;

    /// <summary>Seconds for which the game has been played in the foreground, in all runs together.</summary>
    public static double Playtime => watch.Playtime;
    public static bool IsReady => Services.Events.IsReady;
    public static string Stage => Steps.Stage;
    public static string Phase => Steps.Phase;

    /// <summary>Call this at every start, before the first scene is loaded.</summary>
    public static void Bootstrap(Node home)
    {
        noticeSent.Clear();
        cloudAnalyticsPending.Clear();
        cloudAnalyticsReady = failureLogged = false;
        ExistingSaveAtBoot = Game.Store.Has("Day") || PlayedBefore.Any;
        Steps = new();
        Ledger = new();
        watch = new();
        home.Add(watch);
    }

    // sending

    /// <summary>
    /// Runs an action that sends reports, once the service is ready and no question about permissions has been open for two seconds.
    /// </summary>
    public static void WhenReady(Action report) => watch.WhenReady(report);

    /// <summary>Writes the store to disk at the end of this frame, when no action is half finished.</summary>
    internal static void SaveThisFrame() => watch.NeedsSave = true;

    /// <summary>Sends an event. It is lost if the service isn't ready.</summary>
    public static void Send(string id, double? value = 1) => TrySend(Services.Events, events =>
    {
        if (value is { } number)
            events.Send(id, number);
        else
            events.Send(id);
    });

    internal static void SetDimension(string dimension, string value) => TrySend(Services.Events, events => events.Set(dimension, value));

    static void TrySend(IEventSink sink, Action<IEventSink> send)
    {
        if (Services.Try(SendIfReady, out var problem) || failureLogged)
            return;
        failureLogged = true;
        Game.Log.Warning("Journey analytics stopped an event: " + problem.Message);

        void SendIfReady()
        {
            if (sink.IsReady)
                send(sink);
        }
    }

    /// <summary>Sends the same event to both services.</summary>
    /// <param name="parameters">Alternating names and values. Only the cloud service gets them.</param>
    internal static void Report(string id, double value, string cloudName, params ReadOnlySpan<object?> parameters)
    {
        Send(id, value);
        CloudEvent(cloudName, parameters);
    }

    /// <summary>Sends an event to the cloud service. Until the service has started, only a limited number of events is kept.</summary>
    public static void CloudEvent(string name, params ReadOnlySpan<object?> parameters)
    {
        var data = VeltrixTracking.Data(parameters);
        if (cloudAnalyticsReady)
            SendToCloud((name, data));
        else if (cloudAnalyticsPending.Count < MostPendingCloudEvents)
            cloudAnalyticsPending.Add((name, data));
    }

    public static void SetCloudAnalyticsReady()
    {
        cloudAnalyticsReady = true;
        cloudAnalyticsPending.ForEach(SendToCloud);
        cloudAnalyticsPending.Clear();
    }

    static void SendToCloud((string Name, Dictionary<string, object> Data) report) =>
        TrySend(Services.Cloud, cloud => cloud.Send(report.Name, report.Data));

    // what happens at the station

    /// <summary>Reports that the player got something, or spent it if the amount is negative.</summary>
    /// <param name="currency">"Money", "Energy" or "Chips".</param>
    public static void Flow(string currency, float amount, string? source)
    {
        if (amount == 0 || !float.IsFinite(amount))
            return;
        source = string.IsNullOrEmpty(source) ? "gameplay" : source;
        VeltrixTracking.CurrencyChanged(currency, amount, source);
        Ledger.Add(currency, amount, source);
    }

    /// <summary>Reports that the player couldn't afford something.</summary>
    /// <param name="reason">"NoEnergy" or "NoMoney".</param>
    public static void Blocked(string reason, string what, float value) => Send($"Blocked:{reason}:{Id(what)}", value);

    public static void BootFinished()
    {
        watch.Frames.IsOn = true;
        Send($"Perf:BootSeconds:{JourneyLabels.Tier}", Game.App.Elapsed.TotalSeconds);
    }

    public static void ScreenOpened(string group, string name) => Send($"Screen:{group}:{Id(name)}");

    /// <summary>Reports a toast.</summary>
    public static void Notice(string kind, string text)
    {
        var words = Words(text);
        if (!IsReady || text == "" || noticeSent.TryGetValue(words, out var last) && Playtime - last < RepeatNoticeAfter)
            return;
        noticeSent[words] = Playtime;
        Send($"Notice:{kind}:{words}");
        VeltrixTracking.GameplayEvent("notice_" + Id(kind).ToLowerInvariant(), words);
    }

    public static void EndDayShown(int day) => Send($"EndDay:Shown:{DayId(day)}");

    public static void EndDayBlocked(int day)
    {
        Send($"EndDay:Blocked:{DayId(day)}");
        VeltrixTracking.GameplayEvent("end_day_blocked", amount: day);
    }

    /// <param name="how">"free", "energy", "vip" or "iap".</param>
    public static void WorkerHired(string worker, string how)
    {
        Send($"Worker:Hired:{Id(worker)}:{Id(how)}");
        VeltrixTracking.UpgradeGained("worker_" + Id(worker).ToLowerInvariant(), 1,
            how switch { "iap" => "in_app_purchase", "energy" => "spent_currency", _ => "collected" });
    }

    public static void WorkerJob(string worker) => Ledger.CountJob(worker);
    public static void WrongNozzle() => Send("Tutorial:WrongNozzle");

    // the store and the connection

    public static void PurchaseStarted(string productId) => Send($"IAP:Started:{Id(productId)}");
    public static void PurchaseFailed(string productId, string reason) => Send($"IAP:Failed:{Id(productId)}:{Id(reason)}");

    public static void Vip(string what, string? detail) => Send($"VIP:{Id(what)}:{Id(detail)}");

    /// <summary>Reports how long the player was offline. Call this when the connection is back.</summary>
    public static void Offline(double seconds) => Send("Network:Offline", Whole(seconds));
    public static void NoInternetNoAdsTap(bool storeReady) => Send("Network:NoAds:Tap:" + (storeReady ? "Store" : "Offline"));
    public static void NoInternetNoAdsResumed() => Send("Network:NoAds:Resumed");
}

using Tollaven.Engine;
using static Tollaven.EventIds;

namespace Tollaven;

/// <summary>Where the game reports how the player fares. A report that fails never stops the game.</summary>
public static partial class JourneyAnalytics
{
    const double SameNoticeAgain = 10; // seconds
    const int CloudRoom = 100;

    static readonly Dictionary<string, double> noticeSent = [];
    static readonly List<(string Name, Dictionary<string, object> Data)> cloudAnalyticsPending = [];
    static JourneyWatch watch = null!;
    static bool cloudAnalyticsReady, failureLogged;

    /// <summary>Held by what only somebody who has played before can have saved.</summary>
    public static Holds PlayedBefore { get; } = Game.Holds();
    public static bool ExistingSaveAtBoot { get; private set; }
    public static JourneySteps Steps { get; private set; } = null!;
    internal static ResourceLedger Ledger { get; private set; } = null!;

    /// <summary>Seconds that the game has been played in the foreground, in all runs together.</summary>
    public static double Playtime => watch.Playtime;
    public static bool IsReady => Services.Events.IsReady;
    public static string Stage => Steps.Stage;
    public static string Phase => Steps.Phase;

    /// <summary>At every start, before the first scene.</summary>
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

    // the ways out

    /// <summary>Makes a report a moment after the player has first looked at the game undisturbed.</summary>
    public static void WhenReady(Action report) => watch.WhenReady(report);

    /// <summary>What was just noted in the store is on disk at the end of this frame, when no action is half done.</summary>
    internal static void SaveThisFrame() => watch.OwesSave = true;

    /// <summary>Sends an event, which is dropped while nobody listens.</summary>
    public static void Send(string id, double? value = 1) => Tell(Services.Events, events =>
    {
        if (value is { } number)
            events.Send(id, number);
        else
            events.Send(id);
    });

    internal static void SetDimension(string dimension, string value) => Tell(Services.Events, events => events.Set(dimension, value));

    static void Tell(IEventSink sink, Action<IEventSink> news)
    {
        if (Services.Try(SendIfReady, out var problem) || failureLogged)
            return;
        failureLogged = true;
        Game.Log.Warning("Journey analytics stopped an event: " + problem.Message);

        void SendIfReady()
        {
            if (sink.IsReady)
                news(sink);
        }
    }

    /// <summary>The same news for both services. Parameters are names and values in turn.</summary>
    internal static void Report(string id, double value, string cloudName, params ReadOnlySpan<object?> parameters)
    {
        Send(id, value);
        CloudEvent(cloudName, parameters);
    }

    /// <summary>Waits for the cloud service to start, but not in any number.</summary>
    public static void CloudEvent(string name, params ReadOnlySpan<object?> parameters)
    {
        var data = VeltrixTracking.Data(parameters);
        if (cloudAnalyticsReady)
            TellCloud((name, data));
        else if (cloudAnalyticsPending.Count < CloudRoom)
            cloudAnalyticsPending.Add((name, data));
    }

    public static void SetCloudAnalyticsReady()
    {
        cloudAnalyticsReady = true;
        cloudAnalyticsPending.ForEach(TellCloud);
        cloudAnalyticsPending.Clear();
    }

    static void TellCloud((string Name, Dictionary<string, object> Data) news) =>
        Tell(Services.Cloud, cloud => cloud.Send(news.Name, news.Data));

    // what happens at the station

    /// <summary>"Money", "Energy" or "Chips" came or, below zero, went.</summary>
    public static void Flow(string currency, float amount, string? source)
    {
        if (amount == 0 || !float.IsFinite(amount))
            return;
        source = string.IsNullOrEmpty(source) ? "gameplay" : source;
        VeltrixTracking.CurrencyChanged(currency, amount, source);
        Ledger.Add(currency, amount, source);
    }

    /// <summary>The player wanted something and could not have it: "NoEnergy", "NoMoney".</summary>
    public static void Blocked(string reason, string what, float value) => Send($"Blocked:{reason}:{Id(what)}", value);

    public static void BootFinished()
    {
        watch.Frames.IsOn = true;
        Send($"Perf:BootSeconds:{JourneyLabels.Tier}", Game.App.Elapsed.TotalSeconds);
    }

    public static void ScreenOpened(string group, string name) => Send($"Screen:{group}:{Id(name)}");

    /// <summary>A toast was shown.</summary>
    public static void Notice(string kind, string text)
    {
        var words = Words(text);
        if (!IsReady || text == "" || noticeSent.TryGetValue(words, out var last) && Playtime - last < SameNoticeAgain)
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

    // the store and the line to it

    public static void PurchaseStarted(string productId) => Send($"IAP:Started:{Id(productId)}");
    public static void PurchaseFailed(string productId, string reason) => Send($"IAP:Failed:{Id(productId)}:{Id(reason)}");

    public static void Vip(string what, string? detail) => Send($"VIP:{Id(what)}:{Id(detail)}");

    /// <summary>The connection is back after so many seconds.</summary>
    public static void Offline(double seconds) => Send("Network:Offline", Whole(seconds));
    public static void NoInternetNoAdsTap(bool storeReady) => Send("Network:NoAds:Tap:" + (storeReady ? "Store" : "Offline"));
    public static void NoInternetNoAdsResumed() => Send("Network:NoAds:Resumed");
}

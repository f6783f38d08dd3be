using System.Text;

namespace Tollaven;

/// <summary>Where the game reports how the player fares.</summary>
public static class JourneyAnalytics
{
    const int LongestPart = 40;
    const double SameNoticeAgain = 10; // seconds

    static readonly Dictionary<string, double> noticeSent = [];

    public static void Reset() => noticeSent.Clear();

    static void Send(string id, double value = 1) => Services.Events.Send(id, value);

    /// <summary>"Money", "Energy" or "Chips" came or, below zero, went.</summary>
    public static void Flow(string currency, float amount, string source)
    {
        if (amount != 0 && float.IsFinite(amount))
            VeltrixTracking.CurrencyChanged(currency, amount, source);
    }

    /// <summary>The player wanted something and could not have it: "NoEnergy", "NoMoney".</summary>
    public static void Blocked(string reason, string what, float value) => Send($"Blocked:{reason}:{Id(what)}", value);

    public static void BootFinished() =>
        Send($"Perf:BootSeconds:{Id(Game.App.Look.Quality.Name).ToLowerInvariant()}", Game.App.Elapsed.TotalSeconds);

    public static void ScreenOpened(string group, string name) => Send($"Screen:{group}:{Id(name)}");

    /// <summary>A toast was shown.</summary>
    public static void Notice(string kind, string text)
    {
        var words = Words(text);
        var now = Game.App.Real.Now;
        if (text == "" || noticeSent.TryGetValue(words, out var last) && now - last < SameNoticeAgain)
            return;
        noticeSent[words] = now;
        Send($"Notice:{kind}:{words}");
    }

    // videos that pay

    /// <summary>A window offers something for a video. When the offer is gone: VeltrixTracking.RewardedOfferHidden.</summary>
    /// <param name="popup">It came by itself, as a window of its own.</param>
    public static void RewardedOffer(string placement, bool popup = false)
    {
        Send($"RvOffer:Shown:{Id(placement)}");
        VeltrixTracking.RewardedOfferShown(placement, popup);
    }

    public static void RewardedCompleted(string placement)
    {
        Send($"RvOffer:Completed:{Id(placement)}");
        VeltrixTracking.RewardedOfferAccepted(placement);
    }

    public static void PurchaseStarted(string productId) => Send($"IAP:Started:{Id(productId)}");
    public static void PurchaseFailed(string productId, string reason) => Send($"IAP:Failed:{Id(productId)}:{Id(reason)}");
    public static void PurchaseCompleted(string productId) => Send($"IAP:Bought:{Id(productId)}");

    public static void Vip(string what, string detail) => Send($"VIP:{what}:{Id(detail)}");

    // the day and its people

    public static void EndDayShown(int day) => Send($"EndDay:Shown:{DayId(day)}");
    public static void EndDayBlocked(int day) => Send($"EndDay:Blocked:{DayId(day)}");

    /// <param name="how">"free", "energy", "vip" or "iap".</param>
    public static void WorkerHired(string worker, string how)
    {
        Send($"Worker:Hired:{Id(worker)}:{Id(how)}");
        VeltrixTracking.UpgradeGained("worker_" + Id(worker).ToLowerInvariant(), 1,
            how switch { "iap" => "in_app_purchase", "energy" => "spent_currency", _ => "collected" });
    }

    public static void WorkerJob(string worker) => Send($"Worker:Jobs:{Id(worker)}");
    public static void WrongNozzle() => Send("Tutorial:WrongNozzle");

    // names

    static string DayId(int day) => $"D{Math.Clamp(day, 1, 15):00}";

    /// <summary>A name as part of an event's: letters, digits and single underscores.</summary>
    public static string Id(string? name)
    {
        var id = new StringBuilder();
        foreach (var letter in name ?? "")
        {
            if (id.Length == LongestPart)
                break;
            if (char.IsAsciiLetterOrDigit(letter) || letter == '_')
                id.Append(letter);
            else if (letter is ' ' or '-' or '.')
                Gap(id);
        }
        return Finished(id);
    }

    static string Words(string text)
    {
        var words = new StringBuilder();
        foreach (var letter in text)
        {
            if (words.Length == LongestPart)
                break;
            if (char.IsAsciiLetter(letter))
                words.Append(char.ToLowerInvariant(letter));
            else
                Gap(words);
        }
        return Finished(words);
    }

    static void Gap(StringBuilder id)
    {
        if (id.Length > 0 && id[^1] != '_')
            id.Append('_');
    }

    static string Finished(StringBuilder id) => id.ToString().TrimEnd('_') is { Length: > 0 } text ? text : "none";
}

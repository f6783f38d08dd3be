using static Tollaven.EventIds;
using static Tollaven.JourneyAnalytics;

namespace Tollaven;

/// <summary>An advert, and what the player did after it: played on, did nothing or left.</summary>
sealed class TrackedAd
{
    public const string Interstitial = "inter", Rewarded = "rv";

    const string AdOpenKey = "An.AdOpen";
    const double AfterSeconds = 60;

    readonly string stage = Stage;
    readonly double shownAt = Now;
    double? closedAt;
    bool hasLeft, isResolved;

    public TrackedAd(string kind, int seq)
    {
        Kind = kind;
        Seq = seq;
        Note("during");
    }

    public string Kind { get; }
    public int Seq { get; }
    public bool IsOpen => closedAt == null;
    public double Length => (closedAt ?? Now) - shownAt;
    public double? SinceClose => Now - closedAt;

    static double Now => Game.App.Real.Now;

    static string Title(string kind) => kind == Rewarded ? "Rv" : "Inter";

    /// <summary>Reports the last run's advert if that run ended during it or shortly after it.</summary>
    public static void ReportLost()
    {
        var fields = Game.Store.Get(AdOpenKey, "").Split('|');
        Game.Store.Delete(AdOpenKey);
        if (fields is not [var kind, var number, var moment, var stage, ..] || !int.TryParse(number, out var seq))
            return;
        WhenReady(() => Report($"{Title(kind)}:Lost:{SeqId(seq)}:{moment}", 1, kind + "_lost", "seq", seq, "when", moment, "stage", stage));
    }

    void Note(string moment)
    {
        Game.Store.Set(AdOpenKey, $"{Kind}|{Seq}|{moment}|{stage}");
        SaveThisFrame();
    }

    public void Close()
    {
        closedAt = Now;
        Note("after");
    }

    public void Update()
    {
        if (!hasLeft && SinceClose >= AfterSeconds)
            Settle();
    }

    public void Left() => hasLeft = !IsOpen;

    public void Returned()
    {
        if (hasLeft)
            Resolve("left");
    }

    public void Settle() => Resolve(Game.App.Input.LastUsed > closedAt ? "play" : "idle");

    void Resolve(string outcome)
    {
        if (isResolved || SinceClose is not { } seconds)
            return;
        isResolved = true;
        Report($"{Title(Kind)}:After:{SeqId(Seq)}:{outcome}", seconds, Kind + "_after", "seq", Seq, "outcome", outcome, "stage", stage);
        Game.Store.Delete(AdOpenKey);
        SaveThisFrame();
    }
}

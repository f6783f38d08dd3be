using Tollaven.Engine;
using static Tollaven.JourneyAnalytics;

namespace Tollaven;

/// <summary>Counts the time played, sends the regular reports, and notices when the player leaves and comes back.</summary>
sealed class JourneyWatch : Component
{
    const string PlaytimeKey = "An.Playtime", CheckpointKey = "An.Checkpoint";
    const double PersistEvery = 10, LedgerEvery = 60, Settling = 2;

    /// <summary>Minutes played.</summary>
    static readonly int[] Checkpoints = [1, 2, 3, 5, 7, 10, 15, 20, 30, 45, 60, 90, 120, 180, 240, 360, 480, 720];

    readonly List<Action> pending = [];
    double nextTick, nextPersist, nextLedger, sinceReturn;
    double? focusedSince;
    DateTime? awaySince;
    string? firstSessionSent, phaseSent;

    public double Playtime { get; private set; }
    public FrameSamples Frames { get; } = new();
    public AdFunnel Ads { get; } = new();
    public bool NeedsSave { get; set; }

    public void WhenReady(Action report) => pending.Add(report);

    protected override void Created()
    {
        Playtime = App.Store.Get(PlaytimeKey, 0, 0, 1e9f);
        Absences.Launched();
        WhenReady(LogManager.SendInterstitialSteps);
        Ads.Launched();
        App.FocusChanged.Add(AttentionChanged);
        App.PauseChanged.Add(AttentionChanged);
        App.Quitting.Add(End);
        DeviceQualityTier.QualityChanged.Add(() => Send($"Perf:Quality:{JourneyLabels.Quality}", DeviceQualityTier.ChosenLevel));
    }

    protected override void Destroyed()
    {
        App.FocusChanged.Remove(AttentionChanged);
        App.PauseChanged.Remove(AttentionChanged);
        App.Quitting.Remove(End);
        End();
    }

    protected override void Update()
    {
        Ads.Update();
        // A window in the background still gets frames, but nobody is playing.
        if (awaySince != null)
            return;
        var passed = Math.Min(App.Real.Delta, 1);
        Playtime += passed;
        sinceReturn += passed;
        Frames.Add(passed);
        Ads.Session.Play += passed;
        if (IsDue(ref nextTick, 1))
            Tick();
    }

    protected override void AfterLayout()
    {
        if (!NeedsSave)
            return;
        NeedsSave = false;
        // The start of a step is saved as a time played, so the time played is saved with it. Otherwise, after a crash, the step would seem
        // to begin in the future.
        if (awaySince == null)
            Persist();
        StationPreferenceBatch.Save();
    }

    bool IsDue(ref double next, double every)
    {
        if (Playtime < next)
            return false;
        next = Playtime + every;
        return true;
    }

    void Tick()
    {
        if (IsDue(ref nextPersist, PersistEvery))
            Persist();
        if (!IsReady)
            return;
        if (pending.Count > 0 && LaunchSettled())
        {
            Action[] due = [.. pending];
            pending.Clear();
            Array.ForEach(due, report => report());
        }
        ApplyDimensions();
        PassCheckpoints();
        Steps.CheckStuck();
        if (!IsDue(ref nextLedger, LedgerEvery))
            return;
        Ledger.Flush();
        if (Machine.IsShortOfMemory)
            Send($"Perf:LowMemory:{JourneyLabels.Tier}", App.Machine.MemoryMB);
    }

    bool LaunchSettled()
    {
        focusedSince = JourneyLabels.IsAsked ? null : focusedSince ?? App.Real.Now;
        return App.Real.Now - focusedSince >= Settling;
    }

    void ApplyDimensions()
    {
        if (firstSessionSent != Ads.FirstSessionDimension)
            SetDimension("dimension02", firstSessionSent = Ads.FirstSessionDimension);
        if (phaseSent != Phase)
            SetDimension("dimension03", phaseSent = Phase);
    }

    void PassCheckpoints()
    {
        var next = App.Store.Get(CheckpointKey, 0, 0, Checkpoints.Length);
        for (; next < Checkpoints.Length && Playtime >= Checkpoints[next] * 60; next++)
        {
            Send($"Playtime:m{Checkpoints[next]:000}:{Stage}", JourneyLabels.Cash);
            App.Store.Set(CheckpointKey, next + 1);
            Frames.SendPerformance();
            NeedsSave = true;
        }
    }

    // This is written to disk with the game's next save.
    void Persist()
    {
        App.Store.Set(PlaytimeKey, (float)Playtime);
        Absences.NoteAlive();
    }

    void AttentionChanged(bool _)
    {
        if (App.HasFocus && !App.IsPaused)
            Returned();
        else
            Left();
    }

    void Left()
    {
        if (awaySince != null)
            return;
        (awaySince, focusedSince) = (App.Calendar.Utc, null);
        Persist();
        Absences.NoteClean(true);
        Ads.Left();
        StationPreferenceBatch.Save();
        Send($"Exit:{Stage}:{JourneyLabels.Context}", sinceReturn);
        Ledger.Flush();
    }

    void Returned()
    {
        if (awaySince is not { } since)
            return;
        var gap = (App.Calendar.Utc - since).TotalSeconds;
        (awaySince, sinceReturn) = (null, 0);
        Frames.Clear();
        Absences.NoteClean(false);
        Ads.Returned(gap);
        Absences.SendBack(gap, Stage);
        Absences.SendLocalDay();
    }

    // If the window was in the background, Left does nothing. But the staff may have worked in the meantime, so their jobs are sent here.
    void End()
    {
        Left();
        Ledger.Flush();
    }
}

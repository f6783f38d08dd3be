using Tollaven.Engine;
using static Tollaven.EventIds;
using static Tollaven.JourneyAnalytics;

namespace Tollaven;

/// <summary>Reports how the last run ended, how long the player was away, and on which days they play.</summary>
static class Absences
{
    const string AliveKey = "An.AliveUtc", StageKey = "An.Stage", CleanKey = "An.CleanExit", DeviceKey = "An.Device";
    const string FirstDayKey = "An.FirstLocalDay", LocalDayKey = "An.LocalDay";
    const double LongestGap = 30 * 24 * 3600;
    const int LastLocalDay = 60;

    static Store Store => Game.Store;

    public static void Launched()
    {
        if (Store.GetInstant(AliveKey) is { Ticks: > 0 } alive)
        {
            var gap = Game.App.Calendar.Utc - alive;
            var stage = Store.Get(StageKey, "boot");
            var clean = Store.Get(CleanKey, true);
            WhenReady(() => SendBack(gap.TotalSeconds, stage));
            if (!clean)
                WhenReady(() => Send($"Health:UncleanEnd:{stage}"));
        }
        else if (!Store.Has(DeviceKey))
        {
            Store.Set(DeviceKey, 1);
            WhenReady(SendDevice);
        }
        NoteClean(false);
        WhenReady(SendLocalDay);
    }

    public static void NoteAlive()
    {
        Store.SetInstant(AliveKey, Game.App.Calendar.Utc);
        Store.Set(StageKey, Stage);
    }

    /// <summary>
    /// Saves whether the game was left properly. This is false while the game is in the foreground, so it is still false after a crash.
    /// </summary>
    public static void NoteClean(bool clean)
    {
        Store.Set(CleanKey, clean);
        SaveThisFrame();
    }

    public static void SendBack(double gap, string stage) => Send($"Back:{GapBucket(gap)}:{stage}", Math.Clamp(gap, 0, LongestGap));

    static void SendDevice()
    {
        var memory = Game.App.Machine.MemoryMB;
        Send($"Device:{JourneyLabels.Tier}:ram{Math.Clamp(Whole(memory / 1024.0), 1, 16)}gb", memory);
    }

    /// <summary>Reports that the player is here today, as the number of days since the first launch. Each day is reported once.</summary>
    public static void SendLocalDay()
    {
        if (!IsReady)
            return;
        var today = Game.App.Calendar.Local.Date;
        if (Store.GetInstant(FirstDayKey).Ticks == 0)
            Store.SetInstant(FirstDayKey, today);
        var days = (today - Store.GetInstant(FirstDayKey)).Days;
        if (days is < 0 or > LastLocalDay || days <= Store.Get(LocalDayKey, -1))
            return;
        Store.Set(LocalDayKey, days);
        SaveThisFrame();
        Send($"LocalDay:d{days:00}", days);
    }
}

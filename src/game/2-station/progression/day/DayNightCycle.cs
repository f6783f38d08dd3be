using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's day: two minutes from opening to closing, then END DAY, and behind a dark screen the next begins.</summary>
public sealed class DayNightCycle : Component
{
    /// <summary>Before the clock's first tick after a start, while it runs, and from closing time to the next morning.</summary>
    public enum DayParts { NotStarted, Started, End }

    public const byte startHour = 8, endHour = 22;
    /// <summary>Seconds before closing time after which no more shoppers and cars set out for the station.</summary>
    public const float LastCustomersBefore = 15;
    const string TimeSaveKey = "CycleTime";
    const string DaySaveKey = "Day";
    const double checkInterval = 0.1;
    const double StartDelay = 3; // the player finds his feet first
    const float dayDuration = 120;
    const float HeldMinutes = 0.9f; // before closing time, when the day may not end yet
    const float SlowsWithin = 3, SlowestSpeed = 0.04f; // hours before a lesson's own, and beyond that

    readonly DayChangerScreen dayChangerScreen;
    readonly NewDayEnergyUI gift;
    readonly EndDayButton endButton;
    readonly DayBlock hud;
    readonly Holds timerHolds = new();
    Delay? ticking;
    Hold? playerHeld;
    float cycleTimer;
    int lastHour = -1;

    /// <summary>1 on a new station.</summary>
    public int day;
    public DayParts dayPart;
    /// <summary>Somebody holds the clock.</summary>
    public bool stopTimer => timerHolds.Any;

    /// <summary>The date has changed, behind the dark screen. The clock runs on once the player has read the results.</summary>
    public static Signal dayStarted { get; } = Game.Signal();
    /// <summary>It is closing time. The day is over only when the player says so.</summary>
    public static Signal dayEnded { get; } = Game.Signal();
    /// <summary>The clock shows another whole hour.</summary>
    public static Signal hourChanged { get; } = Game.Signal();

    public DayNightCycle(UIComponents ui, DayChangerScreen dayChangerScreen, NewDayEnergyUI gift)
    {
        hud = ui.day;
        this.dayChangerScreen = dayChangerScreen;
        this.gift = gift;
        gift.Closed.Add(() => playerHeld?.Dispose());
        endButton = ui.topPlace.Add(new EndDayButton(LetNightFall));
        ui.keptClear.Add(endButton);
    }

    public Button EndButton => endButton;
    /// <summary>Between one day and the next.</summary>
    public bool IsChanging => dayChangerScreen.IsDark;
    /// <summary>The day is over: from END DAY until the card is read.</summary>
    public bool IsOver => IsChanging && !IsRunning;
    /// <summary>The station is open: customers and cars come only then.</summary>
    public bool IsRunning => dayPart == DayParts.Started;
    /// <summary>The station has just opened, and the clock will go on in a moment.</summary>
    public bool IsAboutToRun => dayPart == DayParts.NotStarted && cycleTimer < dayDuration;
    public float CurrentGameHour => startHour + (endHour - startHour) * Math.Clamp(cycleTimer / dayDuration, 0, 1);
    /// <summary>
    /// The station is open, and closing time is more than so many seconds away. Customers who come later would keep END DAY waiting.
    /// While a lesson keeps the day from ending, there is always time.
    /// </summary>
    public bool HasTimeFor(float seconds) => IsRunning && (lingersAt() != null || dayDuration - cycleTimer > seconds);
    int CurrentDayHour => (int)CurrentGameHour;
    public bool CheckHourPassed(int hour) => CurrentDayHour >= hour;
    /// <summary>Nobody waits any more: the day may be ended.</summary>
    public static bool AllServiceDone => !Waiting.AnyHoldsTheDay;

    /// <summary>It is closing time, and all are served.</summary>
    public bool JobsDone => endButton.Active && AllServiceDone;

    protected override void Created()
    {
        day = App.Store.Get(DaySaveKey, 1);
        App.Store.Set(DaySaveKey, day);
        cycleTimer = App.Store.Get(TimeSaveKey, 0f, 0, dayDuration);
        Deeds.Tell(new DayBegan(day));
        UpdateDayTime();
    }

    protected override void Started()
    {
        Run(OfferWaitingGift());
        After(StartDelay, cycleTimer >= dayDuration ? EndOfTheDay : StartDay);
    }

    /// <summary>Many leave at the day's card. Their gift waits for them.</summary>
    IEnumerator<Wait> OfferWaitingGift()
    {
        yield return Wait.Until(() => !StationOpening.PreparingStation && !OnboardingModalScope.AnyModalOpen);
        if (day > 1)
            gift.OpenUI(day);
    }

    /// <summary>Tells the hour that the clock nears for as long as the day must not end yet; null when it may.</summary>
    public Func<float?> lingersAt = static () => null;

    float DaySpeed => lingersAt() is { } hour ? Math.Clamp((hour - CurrentGameHour) / SlowsWithin, SlowestSpeed, 1) : 1;

    /// <summary>The clock stands still; people and cars go on.</summary>
    public Hold HoldTimer() => timerHolds.Take();
    public void HoldTimerWhile(Func<bool> holds) => timerHolds.While(holds);

    void StartDay()
    {
        dayPart = DayParts.Started;
        ticking = Node.Every(checkInterval, ProgressDayNightCycle);
    }

    void ProgressDayNightCycle()
    {
        if (stopTimer)
            return;
        if (cycleTimer >= dayDuration)
        {
            SetTime(dayDuration);
            EndOfTheDay();
            return;
        }
        var next = cycleTimer + (float)checkInterval * DaySpeed;
        if (lingersAt() != null)
            next = Math.Min(next, Math.Max(cycleTimer, dayDuration * (1 - HeldMinutes / ((endHour - startHour) * 60))));
        if (next != cycleTimer)
            SetTime(next);
    }

    void SetTime(float seconds)
    {
        cycleTimer = seconds;
        App.Store.Set(TimeSaveKey, cycleTimer);
        UpdateDayTime();
    }

    void UpdateDayTime()
    {
        var minutes = (int)(CurrentGameHour * 60 + 0.001f);
        hud.Show(day, minutes / 60 % 24, minutes % 60, Daylight.IconAt(CurrentGameHour));
        Daylight.Show(Place.Of(Node), CurrentGameHour);
        if (CurrentDayHour == lastHour)
            return;
        lastHour = CurrentDayHour;
        StationPreferenceBatch.SaveSoon(); // a crash costs an hour of the day at most
        hourChanged.Raise();
    }

    void EndOfTheDay()
    {
        ticking?.Cancel();
        dayPart = DayParts.End;
        StationPreferenceBatch.Save();
        endButton.Show();
        dayEnded.Raise();
    }

    /// <summary>All are served, and the player has said so.</summary>
    void LetNightFall()
    {
        playerHeld = The.Player.playerScript.Hold();
        SoundManager.PlayEffect(Sounds.dayEnd);
        dayChangerScreen.Darken(() =>
        {
            var totals = DayStatistics.Today;
            ChangeDay();
            The.Station.dayStatistics.OpenStatictics(totals);
        });
    }

    /// <summary>Everything a new day changes is one write: whoever leaves at the results comes back to the next morning.</summary>
    void ChangeDay()
    {
        using var _ = StationPreferenceBatch.Begin();
        Deeds.Tell(new DayOver(day, (float)DayStatistics.Today.Profit));
        endButton.Active = false;
        day++;
        App.Store.Set(DaySaveKey, day);
        DayStatistics.ClearAllStatistics();
        SetTime(0);
        Dirt.ResetAll();
        The.Player.playerScript.Reset();
        dayStarted.Raise();
        Deeds.Tell(new DayBegan(day));
        StationPreferenceBatch.Save();
    }

    /// <summary>The player has read the results.</summary>
    public void StartNewDay()
    {
        StartDay();
        dayChangerScreen.Clear();
        The.Sound.PlayJingle(Sounds.dayStart); // PlayEffect would let the gift's sound cut it off
        if (!gift.OpenUI(day))
            playerHeld?.Dispose();
    }

    // for developers

    public bool DebugSetHour(float hour)
    {
        if (dayPart == DayParts.End)
            return false;
        SetTime(dayDuration * (Math.Clamp(hour + 0.002f, startHour, endHour - 0.05f) - startHour) / (endHour - startHour));
        return true;
    }

    public string DebugClock => $"{TimeSpan.FromHours(CurrentGameHour + 0.0001):hh\\:mm}";

    public void DebugSetDay(int number)
    {
        day = number;
        NewDayEnergyUI.MarkClaimed(day);
        App.Store.Set(DaySaveKey, day);
        UpdateDayTime();
    }
}

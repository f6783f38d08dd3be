using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The station's day. It takes two minutes from opening to closing time. Then the player can end it, and the next day begins behind a dark
/// screen.
/// </summary>
public sealed class DayNightCycle : Component
{
    /// <summary>In order: the game was just opened and the timer doesn't run yet, the station is open, and the station is closed.</summary>
    public enum DayParts { NotStarted, Started, End }

    public const byte startHour = 8, endHour = 22;
    /// <summary>Seconds before closing time after which no more shoppers and cars set out for the station.</summary>
    public const float LastCustomersBefore = 15;
    const string TimeSaveKey = "CycleTime";
    const string DaySaveKey = "Day";
    const double checkInterval = 0.1;
    const double StartDelay = 3; // seconds in which the player can look around first
    const float dayDuration = 120;
    const float HeldMinutes = 0.9f; // game minutes; while a lesson keeps the day from ending, the timer stops this long before closing time
    // During a lesson, the timer slows down for this many hours before the lesson's own hour, but not below this share of its speed.
    const float SlowsWithin = 3, SlowestSpeed = 0.04f;

    readonly DayChangerScreen dayChangerScreen;
    readonly NewDayEnergyUI gift;
    readonly EndDayButton endButton;
    readonly DayBlock hud;
    readonly Holds timerHolds = new();
    Delay? ticking;
    Hold? playerHeld;
    float cycleTimer;
    int lastHour = -1;

    /// <summary>The number of the day. A new station starts with 1.</summary>
    public int day;
    public DayParts dayPart;
    /// <summary>True while the timer is held.</summary>
    public bool stopTimer => timerHolds.Any;

    /// <summary>Raised when the next day begins behind the dark screen. The timer runs once the player has read the results.</summary>
    public static Signal dayStarted { get; } = Game.Signal();
    /// <summary>Raised at closing time. The day isn't over before the player ends it.</summary>
    public static Signal dayEnded { get; } = Game.Signal();
    /// <summary>Raised at every whole hour.</summary>
    public static Signal hourChanged { get; } = Game.Signal();

    public DayNightCycle(UIComponents ui, DayChangerScreen dayChangerScreen, NewDayEnergyUI gift)
    {
        hud = ui.day;
        this.dayChangerScreen = dayChangerScreen;
        this.gift = gift;
        gift.Closed.Add(() => playerHeld?.Dispose());
        endButton = ui.topPlace.Add(new EndDayButton(EndDay));
        ui.keptClear.Add(endButton);
    }

    public Button EndButton => endButton;
    /// <summary>True while the dark screen between two days is shown.</summary>
    public bool IsChanging => dayChangerScreen.IsDark;
    /// <summary>True from the moment when the player ends the day until they have read its results.</summary>
    public bool IsOver => IsChanging && !IsRunning;
    /// <summary>True while the station is open. Customers and cars only come then.</summary>
    public bool IsRunning => dayPart == DayParts.Started;
    /// <summary>True if the game has just started, and the timer will run in a moment.</summary>
    public bool IsAboutToRun => dayPart == DayParts.NotStarted && cycleTimer < dayDuration;
    public float CurrentGameHour => startHour + (endHour - startHour) * Math.Clamp(cycleTimer / dayDuration, 0, 1);
    /// <summary>
    /// True if the station is open and closing time is more than this many seconds away. Customers who came later would keep the day from
    /// ending. While a lesson keeps the day from ending, there is always time.
    /// </summary>
    public bool HasTimeFor(float seconds) => IsRunning && (lingersAt() != null || dayDuration - cycleTimer > seconds);
    int CurrentDayHour => (int)CurrentGameHour;
    public bool CheckHourPassed(int hour) => CurrentDayHour >= hour;
    /// <summary>True if nobody keeps the day from ending.</summary>
    public static bool AllServiceDone => !Waiting.AnyHoldsTheDay;

    /// <summary>True after closing time if everybody has been served.</summary>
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

    /// <summary>Offers a gift that wasn't collected yet. Many players close the game while the day's results are shown.</summary>
    IEnumerator<Wait> OfferWaitingGift()
    {
        yield return Wait.Until(() => !StationOpening.PreparingStation && !OnboardingModalScope.AnyModalOpen);
        if (day > 1)
            gift.OpenUI(day);
    }

    /// <summary>The hour that the timer slowly approaches while a lesson keeps the day from ending. Null if the day may end.</summary>
    public Func<float?> lingersAt = static () => null;

    float DaySpeed => lingersAt() is { } hour ? Math.Clamp((hour - CurrentGameHour) / SlowsWithin, SlowestSpeed, 1) : 1;

    /// <summary>While held, the timer stands still. People and cars keep moving.</summary>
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
        StationPreferenceBatch.SaveSoon(); // a crash loses at most one hour of the day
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

    /// <summary>Ends the day, after everybody has been served and the player has pressed the button.</summary>
    void EndDay()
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

    /// <summary>Begins the next day in one write. If the game is closed at the results, it continues on the next morning.</summary>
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

    /// <summary>Called when the player has read the results.</summary>
    public void StartNewDay()
    {
        StartDay();
        dayChangerScreen.Clear();
        The.Sound.PlayJingle(Sounds.dayStart); // not with PlayEffect, because the gift's sound would cut it off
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

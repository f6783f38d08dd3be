using static Tollaven.EventIds;
using static Tollaven.JourneyAnalytics;

namespace Tollaven;

/// <summary>Where on his way the player is, how long each step takes him, and where he is stuck.</summary>
public sealed class JourneySteps
{
    const string StartPrefix = "An.S.", StuckPrefix = "An.K.";

    static readonly int[] StuckSeconds = [60, 180, 600];

    static readonly string[] Milestones =
    [
        "Onboarding", "CasinoIntro_Invitation", "CasinoIntro_Complete", "Onboarding_EndDay", "Onboarding_Pump", "Onboarding_Fueler",
        "Interstitial_01", "Interstitial_03", "Interstitial_05", "Interstitial_10", "Interstitial_20",
    ];

    sealed record OpenStep(string Progression, string Stage, string? Phase, double Start)
    {
        public string StuckKey { get; } = StuckPrefix + Progression;
    }

    /// <summary>The steps that have begun and not ended, the oldest first.</summary>
    readonly List<OpenStep> openSteps = [];

    /// <summary>The day that began last.</summary>
    public int Day { get; private set; } = 1;

    /// <summary>The step he is in; between steps, the phase.</summary>
    public string Stage => openSteps.Count > 0 ? openSteps[^1].Stage : Phase;

    public string Phase => openSteps.FindLast(static step => step.Phase != null)?.Phase ?? (
        !LogManager.IsOnboardingDone ? "boot"
        : !LogManager.IsCasinoDone ? "pre_casino"
        : Day switch { <= 1 => "day1", 2 => "day2", 3 => "day3", <= 5 => "day4_5", <= 10 => "day6_10", _ => "day11_plus" });

    static string? PhaseOf(string step) => step switch
    {
        "Loading" => "boot",
        "Look" or "Walk" => "t1_controls",
        "TakeChips" or "StockChips" or "OpenChipsPrice" or "ChangeChipsPrice" => "t2_chips",
        "EnterRegister" or "CashCustomer" or "CardCustomer" or "ThirdCustomer" or "ExitRegister" => "t3_register",
        "OrderDrink" or "SpeedUpDrink" or "TakeDrink" or "StockDrink" or "DrinkPrice" => "t4_drink",
        _ when After("FuelCar", step) != null => "t5_fuelcar",
        "WaitForEmptyFuel" or "OrderFuel" or "SpeedUpFuel" or "TakeTruckNozzle" or "AttachTruckNozzle" => "t6_refuel",
        "EnterFuelRegister" or "FuelPayment" or "ExitFuelRegister" => "t7_fuelpay",
        _ => null,
    };

    /// <param name="first">It never began before in this saved game.</param>
    /// <param name="open">It has not ended yet. One that began in an earlier run counts on from there.</param>
    public void StepStarted(string progression, bool first, bool open)
    {
        if (first)
            Game.Store.Set(StartPrefix + progression, (float)Playtime);
        Day = NumberAfter("Day_", progression) ?? Day;
        if (!open || openSteps.Exists(step => step.Progression == progression))
            return;
        var start = Game.Store.Get(StartPrefix + progression, (float)Playtime);
        if (After(LogManager.Lessons, progression) is { } lesson)
            openSteps.Add(new(progression, lesson, PhaseOf(lesson), start));
        else if (After(LogManager.CasinoStory, progression) is { } chapter)
            openSteps.Add(new(progression, "Casino_" + chapter, "casino_intro", start));
    }

    /// <summary>Answers the seconds it took: none when it has ended before, or was never seen to begin.</summary>
    public int? StepEnded(string progression, bool first)
    {
        openSteps.RemoveAll(step => step.Progression == progression);
        if (!first)
            return null;
        var start = Game.Store.Get(StartPrefix + progression, float.NaN);
        Game.Store.Delete(StartPrefix + progression);

        var (endedDay, level) = (NumberAfter("Day_", progression), NumberAfter("Level_", progression));
        if (endedDay < 16)
        {
            Send($"Economy:CashAtDayEnd:D{endedDay:00}", JourneyLabels.Cash);
            Ledger.Flush();
        }
        if (level < 21)
            Send($"Economy:CashAtLevel:L{level:00}", JourneyLabels.Cash);
        if (endedDay <= 5 || level <= 8 || Milestones.Contains(progression))
            Send($"TimeTo:{progression}", Playtime);
        return float.IsFinite(start) ? Math.Max(0, Whole(Playtime - start)) : null;
    }

    internal void CheckStuck()
    {
        if (openSteps is not [.., var step])
            return;
        var elapsed = Playtime - step.Start;
        var told = Game.Store.Get(step.StuckKey, 0, 0, StuckSeconds.Length);
        for (; told < StuckSeconds.Length && elapsed >= StuckSeconds[told]; told++)
        {
            Send($"Stuck:{step.Stage}:s{StuckSeconds[told]:000}", elapsed);
            Game.Store.Set(step.StuckKey, told + 1);
            SaveThisFrame();
        }
    }
}

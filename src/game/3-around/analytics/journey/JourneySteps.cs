using static Tollaven.EventIds;
using static Tollaven.JourneyAnalytics;

namespace Tollaven;

/// <summary>Follows the player's progress: which step they are in, how long each step takes, and where they are stuck.</summary>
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

    /// <summary>Steps that have begun but not ended, the oldest first.</summary>
    readonly List<OpenStep> openSteps = [];

    /// <summary>The last day that has begun.</summary>
    public int Day { get; private set; } = 1;

    /// <summary>The current step, or the phase if there is none.</summary>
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

    /// <param name="first">True if this step begins for the first time in this saved game.</param>
    /// <param name="open">True if the step hasn't ended yet. If it began in an earlier run, its time is counted from there.</param>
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

    /// <summary>Returns how many seconds the step took. Null if it had already ended before, or if its beginning wasn't recorded.</summary>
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
        var reported = Game.Store.Get(step.StuckKey, 0, 0, StuckSeconds.Length);
        for (; reported < StuckSeconds.Length && elapsed >= StuckSeconds[reported]; reported++)
        {
            Send($"Stuck:{step.Stage}:s{StuckSeconds[reported]:000}", elapsed);
            Game.Store.Set(step.StuckKey, reported + 1);
            SaveThisFrame();
        }
    }
}

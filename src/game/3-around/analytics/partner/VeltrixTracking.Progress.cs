using static Tollaven.EventIds;

namespace Tollaven;

// Days, lessons, levels and money.
public static partial class VeltrixTracking
{
    // The partner spells it this way.
    public const string GameplayEventName = "gamplay_event";

    static (int Day, float Profit) score;

    /// <summary>Reports that a day, a lesson or a chapter of the casino's story has started or was completed. Safe to call twice.</summary>
    public static void Progression(string name, bool started)
    {
        if (!Current.steps.Add((name, started)))
            return;
        if (NumberAfter("Day_", name) is { } day)
            Day(day, started);
        else if (name is LogManager.Onboarding or LogManager.CasinoEnd)
        {
            if (started)
                return;
            Checkpoint(name == LogManager.Onboarding ? "tutorial_complete" : "casino_intro_complete");
            if (name == LogManager.Onboarding)
                Set("in_tutorial", false);
        }
        else if ((After(LogManager.CasinoStory, name) is { } chapter ? "casino_" + chapter : After(LogManager.Lessons, name)) is { } step)
        {
            if (started)
                Set("tutorial_step", step);
            Tell(started ? "tutorial_step_started" : "tutorial_step_finished", "step", step);
        }
    }

    static void Day(int day, bool started)
    {
        if (started)
        {
            Set("game_level", day);
            Tell("game_level_started", "level", day);
            return;
        }
        float? profit = day == score.Day ? score.Profit : null;
        Tell("game_level_finished", "level", day, "score", profit);
        Tell("game_level_succeeded", "level", day, "trigger", "time_survived", "score", profit);
    }

    /// <summary>Sets the profit that is reported with the end of this day. Call it before the day is reported as completed.</summary>
    public static void DayScore(int day, float profit) => score = (day, profit);

    public static void PlayerLevelIncrease(int newLevel, int amount)
    {
        Set("player_level", newLevel);
        Tell("player_level_increase", "new_level", newLevel, "amount", amount, "trigger", "xp_reached");
    }

    public static void PlayerXp(int level, int xp, int toNext)
    {
        Set("player_level", level);
        Set("player_xp", xp);
        Set("next_player_level_xp", toNext);
    }

    public static void XpIncreased(int amount, string trigger) => Tell("player_xp_increased", "amount", amount, "trigger", trigger);
    public static void Checkpoint(string type) => Tell("checkpoint_reached", "type", type);
    public static void AchievementEarned(string type) => Tell("achievement_earned", "type", type);

    public static void UpgradeGained(string type, int amount, string trigger) =>
        Tell("upgrade_gained", "type", type, "amount", amount, "trigger", trigger);

    public static void GameplayEvent(string type, string? subject = null, object? amount = null) =>
        Tell(GameplayEventName, "type", type, "subject", subject, "amount", amount);

    public static void CurrencyChanged(string currency, float amount, string source)
    {
        var word = currency == "Money" ? "coins" : currency.ToLowerInvariant();
        var (name, use) = amount > 0 ? ("virtual_currency_gained", "trigger") : ("virtual_currency_spent", "purchase");
        Tell(name, "currency", word, "amount", Math.Abs(amount), use, source);
        if (amount < 0 && After("expansion_", source) != null)
        {
            UpgradeGained(source, 1, "spent_currency");
            Checkpoint(source);
        }
        VeltrixGameState.RefreshBalances();
    }

    public static void SettingChanged(string type, bool on)
    {
        var value = on ? "on" : "off";
        Set("setting_" + type, value);
        Tell("settings_changed", "type", type, "value", value);
    }
}

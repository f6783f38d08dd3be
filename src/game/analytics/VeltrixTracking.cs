namespace Tollaven;

/// <summary>Reports in the words of the telemetry partner. What opens is closed once, and nothing is told twice.</summary>
public static class VeltrixTracking
{
    static readonly Dictionary<string, object> sent = [];
    static readonly Dictionary<string, string?> popups = []; // type and trigger
    static readonly HashSet<string> hints = [];
    static readonly Dictionary<string, double> cutscenes = []; // and when they began
    static readonly Dictionary<string, bool> buttons = [];
    static readonly Dictionary<string, (bool Popup, bool Accepted)> offers = [];
    static readonly HashSet<string> steps = [];
    static (int Day, float Profit) score;

    /// <summary>What belongs to one session must not be finished in the next.</summary>
    public static object? Session { get; private set; }

    public static void Reset()
    {
        Session = new();
        sent.Clear();
        popups.Clear();
        hints.Clear();
        cutscenes.Clear();
        buttons.Clear();
        offers.Clear();
        steps.Clear();
        score = default;
    }

    // the words everything is made of

    public static void Event(string name, Dictionary<string, object>? data = null) => Services.Events.Send(name, data);

    /// <summary>Keys and values in turn. What has no value is left out.</summary>
    public static Dictionary<string, object> Data(params ReadOnlySpan<object?> pairs)
    {
        var data = new Dictionary<string, object>();
        for (var i = 0; i + 1 < pairs.Length; i += 2)
        {
            if (pairs[i + 1] is { } value)
                data[(string)pairs[i]!] = value;
        }
        return data;
    }

    /// <summary>Something is so from now on.</summary>
    public static void Set(string key, object? value)
    {
        if (value == null || sent.TryGetValue(key, out var old) && old.Equals(value))
            return;
        sent[key] = value;
        Services.Events.Set(key, value);
    }

    public static void Remove(string key)
    {
        if (sent.Remove(key))
            Services.Events.Set(key, null);
    }

    /// <summary>Something begins that End will finish, unless the session is over by then.</summary>
    public static object? Begin(string name, Dictionary<string, object>? data = null)
    {
        Event(name, data);
        return Session;
    }

    public static void End(object? session, string name, Dictionary<string, object>? data = null)
    {
        if (session != null && session == Session)
            Event(name, data);
    }

    // progress

    /// <summary>Days, tutorial steps and the casino's story, each beginning and each end once.</summary>
    public static void Progression(string name, bool started)
    {
        if (!steps.Add((started ? "+" : "-") + name))
            return;
        if (name.StartsWith("Day_", StringComparison.Ordinal) && int.TryParse(name.AsSpan(4), out var day))
        {
            if (started)
                Set("game_level", day);
            object? profit = day == score.Day ? score.Profit : null;
            Event(started ? "game_level_started" : "game_level_finished", Data("level", day, "score", started ? null : profit));
        }
        else if (name is "Onboarding" or "CasinoIntro_Complete")
        {
            if (!started)
                Checkpoint(name == "Onboarding" ? "tutorial_complete" : "casino_intro_complete");
        }
        else if (Step(name) is { } step)
            Event(started ? "tutorial_step_started" : "tutorial_step_finished", Data("step", step));
    }

    static string? Step(string name) =>
        name.StartsWith("Onboarding_", StringComparison.Ordinal) ? name["Onboarding_".Length..] :
        name.StartsWith("CasinoIntro_", StringComparison.Ordinal) ? "casino_" + name["CasinoIntro_".Length..] : null;

    /// <summary>What the day brought in, for the report of its end.</summary>
    public static void DayScore(int day, float profit) => score = (day, profit);

    public static void PlayerLevelIncrease(int newLevel, int amount)
    {
        Set("player_level", newLevel);
        Event("player_level_increase", Data("new_level", newLevel, "amount", amount, "trigger", "xp_reached"));
    }

    public static void PlayerXp(int level, int xp, int toNext)
    {
        Set("player_level", level);
        Set("player_xp", xp);
        Set("next_player_level_xp", toNext);
    }

    public static void XpIncreased(int amount, string trigger = "gameplay")
    {
        if (amount > 0)
            Event("player_xp_increased", Data("amount", amount, "trigger", trigger));
    }

    public static void Checkpoint(string type) => Event("checkpoint_reached", Data("type", type));
    public static void AchievementEarned(string type) => Event("achievement_earned", Data("type", type));
    public static void UpgradeGained(string type, int amount, string trigger) =>
        Event("upgrade_gained", Data("type", type, "amount", amount, "trigger", trigger));

    public static void CurrencyChanged(string currency, float amount, string source)
    {
        var word = currency == "Money" ? "coins" : currency.ToLowerInvariant();
        if (amount > 0)
        {
            Event("virtual_currency_gained", Data("currency", word, "amount", amount, "trigger", source));
            return;
        }
        Event("virtual_currency_spent", Data("currency", word, "amount", -amount, "purchase", source));
        if (!source.StartsWith("expansion_", StringComparison.Ordinal))
            return;
        UpgradeGained(source, 1, "spent_currency");
        Checkpoint(source);
    }

    public static void SettingChanged(string type, bool on)
    {
        var value = on ? "on" : "off";
        Set("setting_" + type, value);
        Event("settings_changed", Data("type", type, "value", value));
    }

    // windows, hints and buttons

    public static void Popup(string what, string type, string? trigger = null) =>
        Event("popup_" + what, Data("type", type, "trigger", trigger));

    public static void PopupShown(string type, string? trigger = null)
    {
        if (popups.TryAdd(type, trigger))
            Popup("shown", type, trigger);
    }

    /// <summary>The player took what it offered. It is still open.</summary>
    public static void PopupAccepted(string type)
    {
        if (popups.TryGetValue(type, out var trigger))
            Popup("accepted", type, trigger);
    }

    public static void PopupClosed(string type)
    {
        if (popups.Remove(type, out var trigger))
            Popup("closed", type, trigger);
    }

    public static void Hint(string what, string type) => Event("hint_" + what, Data("type", type));

    public static void HintOffered(string type)
    {
        if (hints.Add(type))
            Hint("offered", type);
    }

    public static void HintAnswered(string type, bool accepted)
    {
        if (hints.Remove(type))
            Hint(accepted ? "accepted" : "rejected", type);
    }

    /// <summary>It went away unanswered.</summary>
    public static void HintDropped(string type) => hints.Remove(type);

    public static void CutsceneStarted(string id)
    {
        if (cutscenes.TryAdd(id, Game.App.Real.Now))
            Event("cutscene_started", Data("scene_id", id));
    }

    public static void CutsceneEnded(string id, bool skipped)
    {
        if (!cutscenes.Remove(id, out var began))
            return;
        if (skipped)
            Event("cutscene_skipped", Data("scene_id", id, "time_elapsed_seconds", Math.Round(Game.App.Real.Now - began)));
        else
            Event("cutscene_finished", Data("scene_id", id));
    }

    public static void Button(string what, string type, string? trigger = null) =>
        Event("button_" + what, Data("type", type, "trigger", trigger));

    /// <summary>May be called as often as one likes: only a change is reported.</summary>
    public static void ButtonVisible(string type, string trigger, bool visible)
    {
        var key = $"{type}:{trigger}";
        if (buttons.GetValueOrDefault(key) != visible)
            Button(visible ? "shown" : "hidden", type, trigger);
        buttons[key] = visible;
    }

    // the store

    public static void PurchaseViewOpened(string product, decimal price) => PurchaseView("opened", product, price);

    public static void PurchaseFinished(string product, bool converted, decimal price, string reason)
    {
        PurchaseView("closed", product, price);
        Event("in_app_purchase", Data("converted", converted, "price", price, "currency", "USD", "product", product, "reason", reason));
        if (converted && product == "no_ads")
            Set("no_ads", true);
    }

    static void PurchaseView(string what, string product, decimal price) => Event("in_app_purchase_view_" + what,
        Data("type", product == "no_ads" ? product : "shop", "product", product, "amount", price, "currency", "USD"));

    // videos that pay

    public static void RewardedOfferShown(string placement, bool popup)
    {
        offers[placement] = (popup, false);
        Event("rewarded_offer_shown", Data("trigger", placement));
        if (popup)
            Popup("shown", "rewarded_ad", placement);
    }

    public static void RewardedOfferAccepted(string placement)
    {
        if (!offers.TryGetValue(placement, out var offer))
            return;
        offers[placement] = offer with { Accepted = true };
        if (offer.Popup)
            Popup("accepted", "rewarded_ad", placement);
    }

    /// <param name="reason">"user_closed", "expired" or "reward_collected"; the last by itself when the video was watched.</param>
    public static void RewardedOfferHidden(string placement, string reason)
    {
        if (!offers.Remove(placement, out var offer))
            return;
        Event("rewarded_offer_hidden", Data("trigger", placement, "reason", offer.Accepted ? "reward_collected" : reason));
        if (offer.Popup)
            Popup("closed", "rewarded_ad", placement);
    }
}

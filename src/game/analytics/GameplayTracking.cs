using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the game reports what the player does, and which view he has before him.</summary>
public static class GameplayTracking
{
    static readonly List<(Part Owner, string View)> views = [];

    public static void Reset() => views.Clear();

    public static void Event(string type, string? subject = null, float amount = 0) =>
        Services.Events.Send(subject == null ? type : $"{type}:{subject}", amount);

    // views

    public static string CurrentView
    {
        get
        {
            views.RemoveAll(view => view.Owner.IsDestroyed);
            return views.Count > 0 ? views[^1].View : "gameplay";
        }
    }

    /// <summary>The owner's view comes to the front, in place of an earlier one of his.</summary>
    public static void PushView(Part owner, string view)
    {
        views.RemoveAll(each => each.Owner == owner);
        views.Add((owner, view));
        TellView();
    }

    public static void CloseView(Part owner)
    {
        views.RemoveAll(each => each.Owner == owner);
        TellView();
    }

    public static void OpenView(Part owner, string view)
    {
        Event("screen_opened", view);
        PushView(owner, view);
    }

    /// <summary>The player has come to another place.</summary>
    public static void RefreshView()
    {
        Event("gameplay_view", Location);
        TellView();
    }

    static string Location => CasinoSceneTravel.IsInside ? "casino" : "station";

    static void TellView()
    {
        VeltrixTracking.Set("view", CurrentView);
        VeltrixTracking.Set("location", Location);
    }

    // the casino

    /// <summary>Bet and win in chips.</summary>
    public static void Casino(string type, string machine, float bet, float win, object? result = null) =>
        Event(type, result == null ? machine : string.Create(CultureInfo.InvariantCulture, $"{machine}:{result}"),
            win > 0 ? CasinoCashPayout.CashValue(win) : bet);

    public static void Gambling(string eventName, string machine, Dictionary<string, object>? data = null)
    {
        data ??= [];
        data["game_type"] = machine is "roulette" or "blackjack" ? machine : "slots";
        data["machine"] = machine;
        VeltrixTracking.Event(eventName, data);
    }

    public static void WagerChanged(string machine, float previous, float current) =>
        WagerAction(machine, current, current - previous, previous < current ? "increase" : "decrease");

    public static void WagerAction(string machine, float current, float delta, string action, string? position = null)
    {
        VeltrixTracking.Set("wager_amount", current);
        if (delta != 0)
            Gambling("gambling_wager_action", machine, VeltrixTracking.Data("currency", "chips", "amount_delta", delta, "action_type", action, "position", position));
    }

    /// <summary>"betting", "spinning" or "settling"; null when the table is left.</summary>
    public static void GameStage(string? stage)
    {
        if (stage == null)
            VeltrixTracking.Remove("gambling_game_stage");
        else
            VeltrixTracking.Set("gambling_game_stage", stage);
    }

    public static void PotSize(float chips) => VeltrixTracking.Set("pot_size", chips);

    /// <summary>The name of one of the table's 49 areas.</summary>
    public static string RoulettePosition(int area) => area switch
    {
        < 37 => $"straight_{area}",
        < 40 => $"column_{40 - area}",
        < 43 => $"dozen_{area - 39}",
        _ => ((string[])["low", "even", "red", "black", "odd", "high"])[area - 43],
    };
}

/// <summary>One round of a casino game, from the bet to what came of it. Each game keeps one.</summary>
public sealed class CasinoRoundTracking
{
    bool active, jackpot;
    object? session;
    string machine = "";
    float bet, win, refund;

    public void Begin(string machine, float bet)
    {
        (this.machine, this.bet, win, refund, jackpot, active) = (machine, bet, 0, 0, false, true);
        session = VeltrixTracking.Session;
        GameplayTracking.Casino("casino_round_started", machine, bet, 0);
        GameplayTracking.PotSize(bet);
    }

    public void AddWin(float amount) => win += active ? amount : 0;
    public void AddRefund(float chips) => refund += active ? chips : 0;
    public void MarkJackpot() => jackpot |= active;

    /// <summary>Once for each round; a second call says nothing.</summary>
    /// <param name="reason">"completed", or "interrupted" when the player left in the middle.</param>
    /// <param name="result">The winning number, or how the hands ended.</param>
    public void Finish(string reason, object? result = null)
    {
        if (!active)
            return;
        active = false;
        var outcome = jackpot ? "jackpot" : win > 0 ? "win" : refund > 0 ? "draw" : "loss";
        GameplayTracking.Casino("casino_round_" + reason, machine, bet, win, result ?? outcome);
        GameplayTracking.PotSize(0);
        if (reason != "completed" || session != VeltrixTracking.Session)
            return;
        GameplayTracking.Gambling("gambling_round_finished", machine, VeltrixTracking.Data(
            "result", outcome, "bet_currency", "chips", "bet_amount", bet,
            "return_currency", "coins", "return_amount", CasinoCashPayout.CashValue(win),
            "refund_amount", refund > 0 ? refund : null,
            "winning_number", machine == "roulette" ? result : null, "hand_results", machine == "blackjack" ? result : null));
    }
}

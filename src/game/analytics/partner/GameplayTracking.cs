using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the game reports what the player does, and which view he has before him.</summary>
public static class GameplayTracking
{
    static readonly List<(Part Owner, string View)> views = [];
    static string? overlayView;

    public static void Reset()
    {
        views.Clear();
        overlayView = null;
    }

    public static void Event(string type, string? subject = null, object? amount = null)
    {
        Design(subject == null ? type : $"{type}:{subject}", amount switch { int whole => whole, float part => part, _ => 0 });
        VeltrixTracking.GameplayEvent(type, subject, amount);
    }

    static void Design(string id, float value = 0) => JourneyAnalytics.Send(id, value == 0 ? null : value);

    // views

    public static string CurrentView
    {
        get
        {
            views.RemoveAll(view => view.Owner.IsDestroyed);
            return overlayView ?? (views.Count > 0 ? views[^1].View : "gameplay");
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
        Design("screen_opened:" + view);
        PushView(owner, view);
    }

    /// <summary>An advert covers all views; null when it is gone.</summary>
    public static void SetOverlayView(string? view)
    {
        overlayView = view;
        TellView();
    }

    /// <summary>The player has come to another place.</summary>
    public static void RefreshView()
    {
        Design("gameplay_view:" + CurrentLocation);
        VeltrixGameState.Refresh();
    }

    static string CurrentLocation => CasinoSceneTravel.IsInside ? "casino" : "station";

    internal static void TellView()
    {
        VeltrixTracking.Set("view", CurrentView);
        VeltrixTracking.Set("location", CurrentLocation);
    }

    // the casino

    public static string SlotId(SlotMachineConfig config) => config.jackpotSaveId == "" ? "pirate_slot" : config.jackpotSaveId;

    /// <summary>Bet and win in chips.</summary>
    public static void Casino(string type, string machine, float bet, float win, object? result = null)
    {
        var cash = CasinoCashPayout.CashValue(win);
        Design(result == null ? $"{type}:{machine}" : $"{type}:{machine}:{result}", win > 0 ? cash : bet);
        VeltrixTracking.Event(VeltrixTracking.GameplayEventName, VeltrixTracking.Data(
            "type", type, "machine", machine, "bet", bet, "bet_currency", "chips", "win", cash, "win_currency", "coins", "result", result));
    }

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
            Gambling("gambling_wager_action", machine,
                VeltrixTracking.Data("currency", "chips", "amount_delta", delta, "action_type", action, "position", position));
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

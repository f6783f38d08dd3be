using static Tollaven.VeltrixTracking;

namespace Tollaven;

/// <summary>Turns the casino's deeds into reports: about its games and about the owner's story.</summary>
public static class CasinoReports
{
    public static void Listen()
    {
        var round = new CasinoRoundTracking();
        var chat = new CasinoChatReport();
        Deeds.Hear<CasinoChapterChanged>(story =>
        {
            The.Milestones.SentFunnelEvent(story.Begins ? ProgressionStatus.Start : ProgressionStatus.Complete,
                LogManager.CasinoStory + story.Chapter);
            GameplayTracking.Event(story.Begins ? "casino_intro_start" : "casino_intro_complete", story.Chapter);
        });
        Deeds.Hear<CasinoStoryDeferred>(story => GameplayTracking.Event("casino_intro_deferred", story.Reason));
        Deeds.Hear<CasinoHintShown>(_ => Hint("offered", "casino_guidance"));
        Deeds.Hear<OwnerLineBegan>(line => chat.Open(line.Line, line.Answerable));
        Deeds.Hear<OwnerLineSaid>(_ => chat.Ready());
        Deeds.Hear<OwnerLineAnswered>(_ => chat.Complete());

        Deeds.Hear<CasinoEntered>(_ =>
        {
            GameplayTracking.RefreshView();
            GameplayTracking.Event("casino_entered");
        });
        Deeds.Hear<CasinoExited>(_ =>
        {
            GameplayTracking.Event("casino_exited");
            GameplayTracking.RefreshView();
        });
        Deeds.Hear<CasinoGameOpened>(game => Casino("casino_machine_opened", game.Machine, 0, 0));
        Deeds.Hear<CasinoGameLeft>(game => Casino("casino_machine_closed", game.Machine, 0, 0));
        Deeds.Hear<ChipsFellShort>(chips => Casino("casino_insufficient_chips", chips.Machine, chips.Missing, 0));
        Deeds.Hear<TableStageChanged>(table => Stage(table.Stage));

        Deeds.Hear<StakeChanged>(Wager);
        Deeds.Hear<RouletteChipChosen>(chip => Casino("roulette_chip_selected", "roulette", chip.Value, 0));
        Deeds.Hear<CasinoMove>(move => Gambling("gambling_decision", move.Machine,
            Data("currency", "chips", "amount", move.Stake, "decision", move.Move)));
        Deeds.Hear<AutoSpinChanged>(auto =>
            Gambling("gambling_auto_toggled", auto.Machine, Data("state", auto.On ? "enabled" : "disabled")));

        Deeds.Hear<CasinoRoundBegan>(began => round.Begin(began.Machine, began.Bet));
        Deeds.Hear<CasinoPotGrew>(pot => PotSize(pot.Stake));
        Deeds.Hear<CasinoRoundWon>(won =>
        {
            round.AddWin(won.Win);
            round.AddRefund(won.Refund);
        });
        Deeds.Hear<HoldAndWinBegan>(feature => Casino("slot_holdwin_started", feature.Machine, 0, 0));
        Deeds.Hear<JackpotWon>(jackpot =>
        {
            round.MarkJackpot();
            Casino("slot_jackpot_won", jackpot.Machine, 0, jackpot.Win, jackpot.Tier.ToString().ToLowerInvariant());
        });
        Deeds.Hear<HoldAndWinEnded>(feature =>
        {
            round.AddWin(feature.Win);
            Casino("slot_holdwin_finished", feature.Machine, 0, feature.Win);
        });
        Deeds.Hear<CasinoRoundEnded>(ended => round.Finish(ended.Completed ? "completed" : "interrupted", ended.Result));
    }

    /// <param name="bet">In chips.</param>
    /// <param name="win">In chips. It is reported in cash.</param>
    public static void Casino(string type, string machine, float bet, float win, object? result = null)
    {
        var cash = CasinoCashPayout.CashValue(win);
        var sum = win > 0 ? cash : bet;
        JourneyAnalytics.Send(result == null ? $"{type}:{machine}" : $"{type}:{machine}:{result}", sum == 0 ? null : sum);
        Event(GameplayEventName, Data(
            "type", type, "machine", machine, "bet", bet, "bet_currency", "chips", "win", cash, "win_currency", "coins", "result", result));
    }

    public static void Gambling(string eventName, string machine, Dictionary<string, object> data)
    {
        data["game_type"] = machine is "roulette" or "blackjack" ? machine : "slots";
        data["machine"] = machine;
        Event(eventName, data);
    }

    public static void PotSize(float chips) => Set("pot_size", chips);

    static void Stage(string? stage)
    {
        if (stage == null)
            Remove("gambling_game_stage");
        else
            Set("gambling_game_stage", stage);
    }

    static void Wager(StakeChanged stake)
    {
        Set("wager_amount", stake.Stake);
        if (stake.Change == 0)
            return;
        Gambling("gambling_wager_action", stake.Machine, Data("currency", "chips", "amount_delta", stake.Change,
            "action_type", stake.How.ToString().ToLowerInvariant(), "position", stake.Area is { } area ? RoulettePosition(area) : null));
        var name = (stake.Machine, stake.How) switch
        {
            ("blackjack", StakeChange.Increase) => "blackjack_bet_placed",
            ("roulette", StakeChange.Increase) => "roulette_bet_placed",
            ("roulette", StakeChange.Repeat) => "roulette_bet_repeated",
            ("roulette", StakeChange.Clear) => "roulette_bets_cleared",
            _ => null,
        };
        if (name != null)
            Casino(name, stake.Machine, MathF.Abs(stake.Change), 0, stake.Area);
    }

    /// <summary>The partner's name for one of the table's 49 areas.</summary>
    static string RoulettePosition(int area) => area switch
    {
        < 37 => $"straight_{area}",
        < 40 => $"column_{40 - area}",
        < 43 => $"dozen_{area - 39}",
        _ => ((string[])["low", "even", "red", "black", "odd", "high"])[area - 43],
    };
}

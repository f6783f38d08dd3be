namespace Tollaven;

/// <summary>One round of a casino game, from the bet to what came of it. The player is at one game at a time.</summary>
public sealed class CasinoRoundTracking
{
    bool active, jackpot;
    object? session;
    string machine = "";
    float bet, win, refund;

    public void Begin(string machine, float bet)
    {
        this.machine = machine;
        this.bet = bet;
        win = 0;
        refund = 0;
        jackpot = false;
        active = true;
        session = VeltrixTracking.Session;
        CasinoReports.Casino("casino_round_started", machine, bet, 0);
        CasinoReports.PotSize(bet);
        CasinoReports.Gambling("gambling_round_started", machine, VeltrixTracking.Data("bet_currency", "chips", "bet_amount", bet));
    }

    public void AddWin(float amount) => win += active ? amount : 0;
    public void AddRefund(float chips) => refund += active ? chips : 0;
    public void MarkJackpot() => jackpot |= active;

    /// <summary>Reports the round's end once; a second call says nothing.</summary>
    /// <param name="reason">"completed", or "interrupted" when the player left in the middle.</param>
    /// <param name="result">The winning number, or how the hands ended.</param>
    public void Finish(string reason, object? result = null)
    {
        if (!active)
            return;
        active = false;
        var outcome = jackpot ? "jackpot" : win > 0 ? "win" : refund > 0 ? "draw" : "loss";
        CasinoReports.Casino("casino_round_" + reason, machine, bet, win, result ?? outcome);
        CasinoReports.PotSize(0);
        if (reason != "completed" || session != VeltrixTracking.Session)
            return;
        CasinoReports.Gambling("gambling_round_finished", machine, VeltrixTracking.Data(
            "result", outcome, "bet_currency", "chips", "bet_amount", bet,
            "return_currency", "coins", "return_amount", CasinoCashPayout.CashValue(win),
            "refund_currency", refund > 0 ? "chips" : null, "refund_amount", refund > 0 ? refund : null,
            "winning_number", machine == "roulette" ? result : null, "hand_results", machine == "blackjack" ? result : null));
    }
}

namespace Tollaven;

/// <summary>Reports one round of a casino game, from the bet to the result.</summary>
public sealed class CasinoRoundTracking
{
    bool active, jackpot;
    IEventSink? session;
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

    /// <summary>Reports the end of the round. A second call does nothing.</summary>
    /// <param name="reason">"completed", or "interrupted" if the player left before the end.</param>
    /// <param name="result">Roulette's winning number, or the outcomes of blackjack's hands.</param>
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

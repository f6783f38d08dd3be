using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven;

/// <summary>
/// Counts a casino game's round for the tasks. A round counts as won only once, however many payouts it has. The same goes for its bonus.
/// </summary>
public sealed class CasinoTaskRound
{
    public enum Game { Slot, Roulette, Blackjack }

    Game game;
    bool active, winRecorded, bonusRecorded;

    public void Begin(Game played)
    {
        game = played;
        active = true;
        winRecorded = false;
        bonusRecorded = false;
        StationTaskProgress.Record(
            game switch { Game.Roulette => CasinoRouletteSpin, Game.Blackjack => CasinoBlackjackHand, _ => CasinoSlotSpin }, 1);
    }

    public void RecordPayout(float amount)
    {
        if (!active || winRecorded || !(amount > 0 && float.IsFinite(amount)))
            return;
        winRecorded = true;
        StationTaskProgress.Record(
            game switch { Game.Roulette => CasinoRouletteWin, Game.Blackjack => CasinoBlackjackWin, _ => CasinoSlotWin }, 1);
    }

    public void RecordBonus()
    {
        if (!active || bonusRecorded || game != Game.Slot)
            return;
        bonusRecorded = true;
        StationTaskProgress.Record(CasinoHoldAndWin, 1);
    }

    public void End() => active = false;
}

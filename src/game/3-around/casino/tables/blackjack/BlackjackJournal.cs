using System.Text.Json;

namespace Tollaven;

/// <summary>
/// Saves what the table owes the player: the bet before the deal, the whole round while it is played, and the winnings until they are
/// paid.
/// </summary>
public static class BlackjackJournal
{
    public const string RoundKey = "Blackjack.Round";

    /// <summary>Saved separately from the round, so that the chips can be returned even if the round is unreadable.</summary>
    const string StakeKey = "Blackjack.RoundStake";
    const int MostOnAHand = 2 * TableGame.MaxStake, MostStake = 2 * MostOnAHand;

    static readonly TableDebt
        pendingBet = new("Blackjack.PendingBet", TableGame.MaxStake),
        pendingPayout = new("Blackjack.PendingPayout", 2 * MostStake);
    static readonly JsonSerializerOptions format = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    public static void SaveBet(int bet) => pendingBet.Owe(bet);
    public static void ReturnBet() => pendingBet.ReturnAsChips("blackjack_refund");
    public static void CreditPayout() => pendingPayout.PayInCash();

    public static void SaveRound(BlackjackRound round)
    {
        Game.Store.Set(RoundKey, JsonSerializer.Serialize(round, format));
        Game.Store.Set(StakeKey, round.Stake);
        SaveBet(0);
    }

    /// <summary>Ends the round: the bets of pushes go back to the wallet, and the winnings become a debt of the table.</summary>
    public static void Settle(BlackjackRound round)
    {
        round.Returns(out var winnings, out var refunds);
        using var _ = StationPreferenceBatch.Begin();
        ForgetRound();
        pendingPayout.Owe(winnings);
        GiveBack(refunds, "blackjack_push");
    }

    /// <summary>Settles an interrupted round as if the player had stood on every open hand, and pays everything that is owed.</summary>
    public static void Recover()
    {
        using var _ = StationPreferenceBatch.Begin();
        CreditPayout();
        if (Read(Game.Store.Get(RoundKey, "")) is { } round)
        {
            round.FinishAsStand();
            Settle(round);
            CreditPayout();
        }
        else if (Game.Store.Has(RoundKey))
        {
            Game.Log.Warning("A saved round of blackjack is damaged. It is dropped, and its bet returned.");
            GiveBack(Game.Store.Get(StakeKey, 0, 0, MostStake), "blackjack_refund");
            ForgetRound();
        }
        ReturnBet();
    }

    static BlackjackRound? Read(string text) =>
        text != "" && SavedJson.Read<BlackjackRound>(text, format) is { } round && round.IsSound(MostOnAHand) ? round : null;

    static void ForgetRound()
    {
        Game.Store.Delete(RoundKey);
        Game.Store.Delete(StakeKey);
        StationPreferenceBatch.Save();
    }

    static void GiveBack(float chips, string source)
    {
        if (chips > 0)
            The.Chips.IncreaseCurrencyAndSave(chips, source);
    }
}

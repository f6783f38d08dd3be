namespace Tollaven;

/// <summary>What the roulette owes the player: his stake while he bets, and from the spin on what it returns.</summary>
public static class RouletteJournal
{
    const string IsCashKey = "Roulette.PendingReturnIsCash";

    static readonly TableDebt pendingReturn = new("Roulette.PendingReturn", 36 * TableGame.MaxStake);

    public static void SaveStake(int chips) => Save(chips, isCash: false);
    public static void SaveReturn(int chips) => Save(chips, isCash: true);

    /// <summary>Pays what is written down: a spin's return in cash, a stake as chips.</summary>
    public static void Settle()
    {
        var isCash = Game.Store.Get(IsCashKey, false);
        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Delete(IsCashKey);
        if (isCash)
            pendingReturn.PayInCash();
        else
            pendingReturn.ReturnAsChips("roulette_refund");
    }

    static void Save(int chips, bool isCash)
    {
        Game.Store.Set(IsCashKey, isCash);
        pendingReturn.Owe(chips);
    }
}

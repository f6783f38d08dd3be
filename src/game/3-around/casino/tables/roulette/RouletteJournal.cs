namespace Tollaven;

/// <summary>
/// Saves what the roulette table owes the player. Until the spin, that is the stake. From then on, it is the return of the spin.
/// </summary>
public static class RouletteJournal
{
    const string IsCashKey = "Roulette.PendingReturnIsCash";

    static readonly TableDebt pendingReturn = new("Roulette.PendingReturn", 36 * TableGame.MaxStake);

    public static void SaveStake(int chips) => Save(chips, isCash: false);
    public static void SaveReturn(int chips) => Save(chips, isCash: true);

    /// <summary>Pays the saved amount: in cash if it is the return of a spin, or in chips if the stake was never played.</summary>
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

namespace Tollaven;

/// <summary>What the roulette owes the player: his stake while he bets, and from the spin on what it returns.</summary>
public static class RouletteJournal
{
    public const string Key = "Roulette.PendingReturn", IsCashKey = "Roulette.PendingReturnIsCash";

    const float Most = 36 * TableGame.MaxStake;

    /// <param name="isCash">A spin's return is paid in cash; a stake comes back as chips.</param>
    public static void Save(float chips, bool isCash)
    {
        Game.Store.Set(Key, chips);
        Game.Store.Set(IsCashKey, isCash);
        StationPreferenceBatch.Save();
    }

    /// <summary>Pays it, in the same write that strikes it out.</summary>
    public static void Credit()
    {
        var (chips, isCash) = (Game.Store.Get(Key, 0f, 0, Most), Game.Store.Get(IsCashKey, false));
        if (chips == 0)
            return;
        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Set(Key, 0f);
        Game.Store.Delete(IsCashKey);
        if (isCash)
            CasinoCashPayout.Credit(chips);
        else
            ChipManager.Instance!.IncreaseCurrencyAndSave(chips, "roulette_refund");
    }
}

namespace Tollaven;

/// <summary>Chips that a table owes the player, saved under one key. Paying them and clearing the debt is a single write.</summary>
/// <param name="Most">The most that one round can owe. Larger values can only come from a damaged save, so they are clamped.</param>
public sealed record TableDebt(string Key, float Most)
{
    public void Owe(float chips)
    {
        Game.Store.Set(Key, chips);
        StationPreferenceBatch.Save();
    }

    /// <summary>Pays the debt in cash, for winnings.</summary>
    public void PayInCash() => Pay(CasinoCashPayout.Credit);

    /// <summary>Pays the debt in chips, for a bet that was never played.</summary>
    public void ReturnAsChips(string source) => Pay(chips => The.Chips.IncreaseCurrencyAndSave(chips, source));

    void Pay(Action<float> handOver)
    {
        var chips = Game.Store.Get(Key, 0f, 0, Most);
        if (chips == 0)
            return;
        using var _ = StationPreferenceBatch.Begin();
        Owe(0);
        handOver(chips);
    }
}

namespace Tollaven;

/// <summary>Chips that a table owes the player, kept under one key. They are paid in the same write that strikes them out.</summary>
/// <param name="Most">No round can owe more; what a damaged save says beyond it is not paid.</param>
public sealed record TableDebt(string Key, float Most)
{
    public void Owe(float chips)
    {
        Game.Store.Set(Key, chips);
        StationPreferenceBatch.Save();
    }

    /// <summary>Pays the debt for a win.</summary>
    public void PayInCash() => Pay(CasinoCashPayout.Credit);

    /// <summary>Pays the debt for a stake that was not played.</summary>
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

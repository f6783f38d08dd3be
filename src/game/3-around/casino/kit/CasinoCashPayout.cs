using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Pays wins. The casino takes bets in chips but pays in cash. Cash that can't be paid yet is saved as pending, so it survives a crash.
/// </summary>
public static class CasinoCashPayout
{
    public const float ChipsPerCash = Money.ChipsPerDollar;
    /// <summary>The store's key for cash that was won but is not in the player's balance yet.</summary>
    public const string PendingCashKey = "Casino.PendingCashReward";

    static CurrencyBaseManager? Cash => SimulationGameComponents.Active?.moneyManager.Alive();

    public static double CashValue(double chipValue) => chipValue / ChipsPerCash;
    public static string FormatWin(double chipValue) => FormatCash(CashValue(chipValue));
    public static string FormatCash(double cash) => StationCurrencyFormatter.Full(cash);

    public static void Credit(float chipValue)
    {
        if (!(chipValue > 0 && float.IsFinite(chipValue)))
            return;
        using var _ = StationPreferenceBatch.Begin();
        SavedMoney.Write(PendingCashKey, SavedMoney.Read(PendingCashKey) + Money.Cents(CashValue(chipValue)));
        FlushPending();
        StationPreferenceBatch.Save();
    }

    /// <summary>Pays all pending cash. Returns false if the player's balance isn't loaded yet.</summary>
    public static bool FlushPending()
    {
        if (Cash is not { } cash)
            return false;
        var pending = SavedMoney.Read(PendingCashKey);
        if (!(pending > 0))
            return true;
        using var _ = StationPreferenceBatch.Begin();
        SavedMoney.Write(PendingCashKey, 0);
        cash.IncreaseCurrencyAndSave(Money.Dollars(pending), "casino_win", showUI: false, showInDayStatistics: true);
        return true;
    }
}

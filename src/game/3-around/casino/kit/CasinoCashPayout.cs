using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino plays with chips and pays in cash. A win is written down first, so that it is paid even after a crash.</summary>
public static class CasinoCashPayout
{
    public const float ChipsPerCash = Money.ChipsPerDollar;
    /// <summary>Cash that is won and not yet in the wallet.</summary>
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

    /// <summary>Pays what waits. False while there is no wallet to pay into.</summary>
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

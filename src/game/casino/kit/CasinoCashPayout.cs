using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino plays with chips and pays in cash. A win is written down first, so that it is paid even after a crash.</summary>
public static class CasinoCashPayout
{
    public const float ChipsPerCash = 10;
    /// <summary>Cash that is won and not yet in the wallet.</summary>
    public const string PendingCashKey = "Casino.PendingCashReward";

    static SimulationMoneyManager? Money => SimulationGameComponents.Instance?.moneyManager.Alive();

    public static float CashValue(float chipValue) => chipValue / ChipsPerCash;
    public static string FormatWin(float chipValue) => FormatCash(CashValue(chipValue));
    public static string FormatCash(double cash) => StationCurrencyFormatter.Full(cash);

    public static void Credit(float chipValue)
    {
        if (!(chipValue > 0 && float.IsFinite(chipValue)))
            return;
        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Set(PendingCashKey, Game.Store.Get(PendingCashKey, 0f) + CashValue(chipValue));
        FlushPending();
        StationPreferenceBatch.Save();
    }

    /// <summary>Pays what waits. False while there is no wallet to pay into.</summary>
    public static bool FlushPending()
    {
        if (Money is not { } money)
            return false;
        var pending = Game.Store.Get(PendingCashKey, 0f);
        if (!(pending > 0))
            return true;
        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Set(PendingCashKey, 0f);
        money.IncreaseMoneyAndWrite(pending, default, showUI: false, showInDayStatistics: true, "casino_win");
        return true;
    }
}

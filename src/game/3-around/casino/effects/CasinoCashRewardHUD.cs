using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows the player's cash on the screen of a casino game, which covers the HUD. Wins fly there as banknotes before the amount counts up.
/// </summary>
public sealed class CasinoCashRewardHUD : Component
{
    const double ScatterTime = 0.22;

    readonly CurrencyBaseManager cash = The.Cash;
    readonly PictureView icon;

    /// <param name="collectedHaptic">Vibration when the last note lands. If it is set, the other notes cause none.</param>
    public CasinoCashRewardHUD(Element wallet, Label amount, PictureView icon, Action? collectedHaptic = null)
    {
        this.icon = icon;
        Feedback = new(wallet, amount, icon, cash => StationCurrencyFormatter.Compact(cash, "$"), CasinoCashPayout.FormatCash)
        {
            CollectedHaptic = collectedHaptic,
        };
        wallet.Add(Feedback);
    }

    public static Picture MoneySprite => StationUITheme.Icon("Cash");

    public SlotMoneyFeedback Feedback { get; }

    protected override void Enabled()
    {
        Feedback.RefreshBalance(cash.currencyAmount, immediate: true);
        cash.Changed.Add(OnCashChanged);
    }

    protected override void Disabled() => cash.Changed.Remove(OnCashChanged);

    void OnCashChanged(BalanceChange change) => Feedback.RefreshBalance(change.After);

    /// <summary>Throws banknotes into the air and sends them to the wallet. Ends when the last one has landed.</summary>
    /// <param name="count">The number of notes from all origins together.</param>
    /// <param name="origins">Shares of the screen, from its top left corner.</param>
    public IEnumerator<Wait> Collect(FlyingCoins notes, int count, params Vector2[] origins)
    {
        notes.Clear();
        foreach (var (i, origin) in origins.Index())
            notes.Burst(origin, count / origins.Length + (i < count % origins.Length ? 1 : 0));
        Feedback.BeginCollection();
        yield return Wait.Seconds(ScatterTime);
        // Flying notes are drawn above everything, even above the wallet.
        var level = notes.Layer.Level;
        notes.Layer.Level = Math.Max(level, icon.Canvas!.Level + 1);
        notes.Collect(icon, Feedback.OnArrival, origins[0]);
        try
        {
            yield return Wait.Until(() => !notes.IsCollecting);
        }
        finally
        {
            notes.Layer.Level = level;
        }
    }
}

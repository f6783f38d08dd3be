using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The station's cash on a game's own screen, which covers the HUD. Wins fly to it as banknotes, and then it counts up.</summary>
public sealed class CasinoCashRewardHUD : Component
{
    const double ScatterTime = 0.22;

    readonly CurrencyBaseManager cash = The.Cash;
    readonly PictureView icon;

    /// <param name="collectedHaptic">What is felt at the last note, in place of a tick for each.</param>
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

    /// <summary>Throws up so many notes, shared among the origins, and ends when the last one has landed here.</summary>
    /// <param name="origins">Shares of the screen, from its top left.</param>
    public IEnumerator<Wait> Collect(FlyingCoins notes, int count, params Vector2[] origins)
    {
        notes.Clear();
        foreach (var (i, origin) in origins.Index())
            notes.Burst(origin, count / origins.Length + (i < count % origins.Length ? 1 : 0));
        Feedback.BeginCollection();
        yield return Wait.Seconds(ScatterTime);
        // On their way they pass over everything, the wallet included.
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

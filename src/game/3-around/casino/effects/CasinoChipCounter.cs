using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the player's current number of chips in a wallet. New chips fly in as soon as the wallet can be seen.</summary>
public sealed class CasinoChipCounter(Label amount, PictureView icon, Func<double, string> format) : Component
{
    /// <summary>
    /// What happens when the player spends chips: the wallet shrinks for a moment and shows how many, the number counts down, or it
    /// changes at once.
    /// </summary>
    public enum Spending { Dips, CountsDown, AtOnce }

    const double CountdownTime = 0.5;

    CurrencyBaseManager chips = null!;
    CurrencyFlowPresentation flow = null!;
    Tween? countdown;
    double displayedBalance;

    public Spending Spends { get; init; }
    /// <summary>New chips wait while this returns false.</summary>
    public Func<bool>? CanPresent { get; init; }

    protected override void Created()
    {
        chips = The.Chips;
        flow = Add(new CurrencyFlowPresentation(amount, icon, () => chips.currencyAmount, format) { CanPresent = CanPresent });
    }

    protected override void Enabled()
    {
        flow.Sync();
        chips.Changed.Add(OnChanged);
    }

    protected override void Disabled()
    {
        chips.Changed.Remove(OnChanged);
        countdown?.Stop();
    }

    void OnChanged(BalanceChange change)
    {
        var (before, after) = (change.Before, change.After);
        var seen = countdown is { IsDone: false } ? displayedBalance : before;
        countdown?.Stop();
        if (after > before || Spends == Spending.Dips)
        {
            flow.Present(before, after, change.ScreenOrigin, change.UIOrigin);
            return;
        }
        flow.Sync();
        if (Spends != Spending.CountsDown)
            return;
        Write(seen);
        countdown = amount.Tween("count", CountdownTime, share => Write(share < 1 ? double.Lerp(seen, after, share) : after))
            .Ease(Ease.CubicOut);
    }

    void Write(double balance) => amount.Text = format(displayedBalance = balance);
}

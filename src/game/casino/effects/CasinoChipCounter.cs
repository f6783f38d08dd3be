using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps a wallet up to date with the player's chips. A gain flies in, once the wallet can be seen.</summary>
public sealed class CasinoChipCounter(Label amount, PictureView icon, Func<double, string> format) : Component
{
    /// <summary>How chips go: the wallet dips and names them, it counts down, or they are gone at once.</summary>
    public enum Spending { Dips, CountsDown, AtOnce }

    const double CountdownTime = 0.5;

    ChipManager chips = null!;
    CurrencyFlowPresentation flow = null!;
    Tween? countdown;
    float previousBalance, displayedBalance;

    public Spending Spends { get; init; }
    /// <summary>A gain waits while this says no.</summary>
    public Func<bool>? CanPresent { get; init; }

    protected override void Created()
    {
        chips = The.Chips;
        flow = Add(new CurrencyFlowPresentation(amount, icon, () => chips.currencyAmount, format) { CanPresent = CanPresent });
    }

    protected override void Enabled()
    {
        previousBalance = chips.currencyAmount;
        flow.Sync();
        chips.BalanceChanged.Add(OnBalanceChanged);
    }

    protected override void Disabled()
    {
        chips.BalanceChanged.Remove(OnBalanceChanged);
        countdown?.Stop();
    }

    void OnBalanceChanged(float after)
    {
        var (before, seen) = (previousBalance, countdown is { IsDone: false } ? displayedBalance : previousBalance);
        previousBalance = after;
        countdown?.Stop();
        if (after > before || Spends == Spending.Dips)
        {
            flow.Present(before, after, chips.LastChangeScreenOrigin, chips.LastChangeUIOrigin);
            return;
        }
        flow.Sync();
        if (Spends != Spending.CountsDown)
            return;
        Write(seen);
        countdown = amount.Tween("count", CountdownTime, share => Write(share < 1 ? Geometry.Lerp(seen, after, share) : after))
            .Ease(Ease.CubicOut);
    }

    void Write(float balance) => amount.Text = format(displayedBalance = balance);
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows an amount of chips as the cash that they pay. It can count to a new amount.</summary>
public sealed class CashCounter(TextStyle style, string name) : Label("", style with { EvenDigits = true }, name)
{
    Tween? counting;
    float displayed;

    /// <summary>The amount that is shown or being counted to, in chips.</summary>
    public float Target { get; private set; }

    public void Set(float chips)
    {
        counting?.Stop();
        Write(Target = chips);
    }

    public Tween CountTo(float chips, double seconds, Ease ease = Ease.CubicOut)
    {
        var from = displayed;
        Target = chips;
        return counting = this.Tween("count", seconds, share => Write(share < 1 ? Geometry.Lerp(from, chips, share) : chips)).Ease(ease);
    }

    public void FinishCounting() => counting?.Finish();

    void Write(float chips) => this.ShowDollars(CasinoCashPayout.CashValue(displayed = chips));
}

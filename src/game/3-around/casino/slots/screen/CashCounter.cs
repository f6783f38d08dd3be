using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows chips as the cash they pay, and can count its way to another amount.</summary>
public sealed class CashCounter(TextStyle style, string name) : Label("", style with { EvenDigits = true }, name)
{
    Tween? counting;
    float displayed;

    /// <summary>Where it stands, or is counting to.</summary>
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

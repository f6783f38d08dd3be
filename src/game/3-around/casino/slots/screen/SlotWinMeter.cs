using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the current win in the middle of the console: first that of the lines, then that of hold-and-win.</summary>
public sealed class SlotWinMeter : PictureView
{
    const float RestingGlow = 0.06f;

    readonly PictureView glow;
    readonly CashCounter amountText;

    public SlotWinMeter() : base(CozySlotArt.Get("footer_win_panel"), "Win meter")
    {
        glow = Add(CozySlotArt.Glow(new(1, 0.72f, 0.22f))).Put(113, 16, 314, 94);
        var style = SlotHudTypography.Figures(54, SlotHudTypography.GoldTop, SlotHudTypography.GoldBottom);
        amountText = Add(new CashCounter(style, "Win amount")).Put(70, 30, 400, 66);
    }

    public void Reset()
    {
        amountText.Set(0);
        amountText.Rest();
        glow.Rest(opacity: 0);
    }

    /// <summary>Counts up to a win. This takes longer if the win is large compared with the bet.</summary>
    public void CountTo(float chips, float bet)
    {
        amountText.CountTo(chips, 0.45 + 0.75 * Math.Min(chips / bet / 20, 1)).Then(() => amountText.Pop(1.045f, 0.12, 0.25));
        glow.Flare(0.22f, 0.18, RestingGlow, 0.7);
    }
}

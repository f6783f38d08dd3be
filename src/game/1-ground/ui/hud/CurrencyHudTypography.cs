using Tollaven.Engine;

namespace Tollaven;

/// <summary>Gives all wallets the same text size. It is as large as the longest amount allows.</summary>
public sealed class CurrencyHudTypography(params Wallet[] wallets) : Component
{
    public const float AmountWidth = 48; // "999.9K" is still large enough to read
    const float Size = 18, Spare = 2;

    float shown = Size;

    protected override void LateUpdate()
    {
        var scale = 1f;
        foreach (var wallet in wallets)
        {
            var wanted = wallet.Amount.Fit(float.MaxValue).X * Size / shown;
            if (wallet.Active && wanted > AmountWidth - Spare)
                scale = MathF.Min(scale, (AmountWidth - Spare) / wanted);
        }
        var size = MathF.Floor(Size * scale * 20) / 20;
        if (MathF.Abs(size - shown) < 0.06f)
            return;
        shown = size;
        var style = StationUITheme.Hud(size, StationUITheme.HudInk);
        foreach (var wallet in wallets)
            wallet.Amount.Style = style;
    }
}

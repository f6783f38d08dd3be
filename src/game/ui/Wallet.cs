using Tollaven.Engine;

namespace Tollaven;

/// <summary>A balance in the HUD. Whoever shows changes of it finds here where its label and its icon are.</summary>
public sealed class Wallet : Row
{
    readonly Button plus;

    public Wallet(string name, string icon, string key) : base(name)
    {
        Padding = new(8, 6, 0, 6);
        Gap = 4;
        Icon = Add(new PictureView(StationUITheme.Icon(icon)) { Size = new(38) });
        Amount = Add(new Label("", StationUITheme.Hud(18, StationUITheme.HudInk)) { Width = CurrencyHudTypography.AmountWidth, Verbatim = true });
        plus = Add(new Button(null, $"More {name}") { Size = new(34, 36), HitMargin = new(5, 4), Active = false });
        plus.Clicked.Add(() => Shop?.Invoke());
        var face = plus.Add(new Panel(HudSurfaces.GreenButton));
        plus.Add(new PictureView(StationUITheme.Icon("Plus")) { Margin = 8 });
        plus.Add(new ButtonFeel(plus, face));
        plus.Add(new ButtonKey(plus, key, below: true));
    }

    public Label Amount { get; }
    public PictureView Icon { get; }

    /// <summary>Where more of it can be had. Until somebody says so, there is no plus.</summary>
    public Action? Shop
    {
        get;
        set => (field, plus.Active) = (value, value != null);
    }
}

/// <summary>All wallets write alike: as large as the longest amount allows.</summary>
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

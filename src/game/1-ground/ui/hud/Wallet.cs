using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows a balance on the HUD. Code that animates its changes uses its label and icon.</summary>
public sealed class Wallet : Row
{
    /// <summary>Held while the plus buttons are hidden, because the player can't go shopping now.</summary>
    public static readonly Holds PlusHeld = Game.Holds();

    readonly Button plus;

    public Wallet(string name, string icon, string key) : base(name)
    {
        Padding = new(8, 6, 0, 6);
        Gap = 4;
        Icon = Add(new PictureView(StationUITheme.Icon(icon)) { Size = new(38) });
        Amount = Add(new Label("", StationUITheme.Hud(18, StationUITheme.HudInk))
        {
            Width = CurrencyHudTypography.AmountWidth,
            Verbatim = true,
        });
        // A click anywhere on the wallet presses its plus.
        var toPlus = Padding.Left + Icon.Size.X + Gap + CurrencyHudTypography.AmountWidth + Gap;
        plus = Add(new Button(null, $"More {name}") { Size = new(34, 36), HitMargin = new(toPlus, 4, 8, 4), Active = false });
        plus.Clicked.Add(() => Shop?.Invoke());
        var face = plus.Add(new Panel(HudSurfaces.GreenButton));
        plus.Add(new PictureView(StationUITheme.Icon("Plus")) { Margin = 8 });
        plus.Add(new ButtonFeel(plus, face));
        plus.Add(new ButtonKey(plus, key, below: true));
        Add(new EachFrame(() => plus.Active = Shop != null && !UIComponents.ActionsHeld.Any && !PlusHeld.Any));
    }

    public Label Amount { get; }
    public PictureView Icon { get; }

    /// <summary>Opens the place where the player gets more of this currency. Without it, there is no plus button.</summary>
    public Action? Shop { get; set; }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>The buttons to sell, put back or place the piece that the player holds, and the reason if it can't be placed here.</summary>
public sealed class PlacerButtons : Element
{
    public enum Choice { None, Place, Return, Sell }

    public readonly Launcher placeButton;
    readonly Launcher sellButton;
    readonly Row status;
    readonly Label placementStatus = new("", StationUITheme.Hud(22, StationUITheme.HudInk));
    readonly Label refund = new("", StationUITheme.Hud(20, StationUITheme.HudInk, Align.Centre)) { Verbatim = true };

    public PlacerButtons() : base("Placing")
    {
        Active = false;
        status = Add(new Row("Status")
        { Anchor = Anchor.Bottom, Offset = new(0, -80), Height = 46, Padding = new(12, 0, 20, 0), Gap = 8, Hit = Hit.BranchThrough });
        status.Add(new Panel(HudSurfaces.TaskPill) { Floats = true });
        status.Add(new IconView("Warning") { Size = new(30) });
        status.Add(placementStatus);

        var buttons = Add(new Row("Buttons") { Anchor = Anchor.BottomRight, Offset = new(-75, -60), Gap = 16, Height = 87 });
        Launcher AddButton(string name, string icon, string key, Choice choice)
        {
            var button = buttons.Add(new Launcher(name, icon, key, HudSurfaces.NavyButton, StationUITheme.Cream));
            button.Opens(() => Chosen = choice);
            return button;
        }
        sellButton = AddButton("SELL", "Cash", "sell", Choice.Sell);
        sellButton.Add(new Element("Refund")
        {
            Anchor = Anchor.Bottom,
            Pivot = new(0.5f, -0.15f),
            Size = new(84, 30),
            Content = { new Panel(HudSurfaces.TaskPill), refund },
        });
        AddButton("CANCEL", "Undo", "give up placing", Choice.Return);
        placeButton = AddButton("PLACE", "Check", "interact", Choice.Place);
    }

    /// <summary>The button that was pressed in this frame.</summary>
    public Choice Chosen { get; set; }

    /// <summary>What the player gets for the piece. Null if it can't be sold.</summary>
    public float? Refund
    {
        set
        {
            sellButton.Active = value != null;
            refund.Text = StationCurrencyFormatter.Signed(value ?? 0);
        }
    }

    /// <summary>Shows why the piece can't be placed here. Null if it can.</summary>
    public void ShowObjection(string? why)
    {
        status.Active = why != null;
        placeButton.LooksDisabled = why != null;
        if (why != null)
            placementStatus.Text = why;
    }

    /// <summary>Draws attention to the reason, because the player tried to place the piece anyway.</summary>
    public void Emphasise() => status.Tween("emphasis", 0.25, t => status.Zoom = 1 + 0.12f * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear);
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows how many stars it costs to lift a piece, below the bar that fills meanwhile.</summary>
public sealed class TakingBackFurnitureUI : Row
{
    readonly Label minusStar = new("", StationUITheme.Hud(24, StationUITheme.HudInk)) { Verbatim = true };

    public TakingBackFurnitureUI() : base("Stars for lifting")
    {
        Anchor = Anchor.Centre;
        Offset = new(0, 162);
        Height = 46;
        Padding = new(12, 0, 18, 0);
        Gap = 6;
        Hit = Hit.BranchThrough;
        Active = false;
        Add(new Panel(HudSurfaces.TaskPill) { Floats = true });
        Add(new IconView("Star") { Size = new(30) });
        Add(minusStar);
    }

    public void OpenUI(byte stars)
    {
        minusStar.Text = $"-{stars}";
        Active = true;
    }

    public void CloseUI() => Active = false;
}

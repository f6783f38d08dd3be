using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small dark button of the HUD with an icon.</summary>
public sealed class HudButton : Button
{
    public HudButton(string name, string icon, string key) : base(null, name)
    {
        Size = new(58, 61);
        Active = false;
        var face = Add(new Panel(HudSurfaces.NavyButton));
        Add(new PictureView(StationUITheme.Icon(icon)) { Margin = 12 });
        Add(new ButtonFeel(this, face));
        HitMargin = new(8, 14);
        Add(new ButtonKey(this, key));
    }

    /// <summary>Shows the button. From now on, a click calls this action.</summary>
    public void Opens(Action open)
    {
        Clicked.Add(open);
        Active = true;
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>A large button at the side of the screen that opens a place: the shop, the harbour, an offer.</summary>
public sealed class Launcher : Button
{
    readonly Badge badge = new() { Active = false };

    public Launcher(string name, string icon, string key, Finish finish, Colour ink) : base(null, name)
    {
        (Size, Active) = (new(84, 87), false);
        var face = Add(new Panel(finish));
        Add(new IconView(icon)).Put(15, 7, 54, 50);
        Add(new Label(name, StationUITheme.Hud(14, ink, Align.Centre))).Put(3, 59, 78, 22);
        Add(badge);
        Add(new ButtonFeel(this, face));
        Add(new ButtonKey(this, key));
    }

    /// <summary>The place exists from now on.</summary>
    public void Opens(Action place)
    {
        Clicked.Add(place);
        Active = true;
    }

    /// <summary>Something new is in there: "!", or how many. "" takes the mark away.</summary>
    public string Mark
    {
        set
        {
            badge.Text = value;
            badge.Active = value != "";
        }
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>A large button at the side of the screen that opens something: the shop, the boat market's shop or an offer.</summary>
public sealed class Launcher : Button
{
    readonly Badge badge = new() { Active = false };
    readonly Panel face;
    readonly IconView picture;

    public Launcher(string name, string icon, string key, Finish finish, Colour ink) : base(null, name)
    {
        Size = new(84, 87);
        Active = false;
        Artwork = Add(new Element("Artwork"));
        face = Artwork.Add(new Panel(finish));
        picture = Artwork.Add(new IconView(icon)).Put(15, 7, 54, 50);
        Artwork.Add(new Label(name, StationUITheme.Hud(14, ink, Align.Centre))).Put(3, 59, 78, 22);
        Artwork.Add(badge);
        Add(new ButtonFeel(this, face));
        HitMargin = new(8, 14);
        Add(new ButtonKey(this, key));
    }

    /// <summary>Everything visible of the button, for code that animates it.</summary>
    public Element Artwork { get; }

    /// <summary>Fades the button, except for its name. It can still be pressed.</summary>
    public bool LooksDisabled { set => (face.Opacity, picture.Opacity) = value ? (0.6f, 0.4f) : (1, 1); }

    /// <summary>Shows the button. From now on, a click calls this action.</summary>
    public void Opens(Action open)
    {
        Clicked.Add(open);
        Active = true;
    }

    /// <summary>Shows that there is something new: "!", or a number. "" hides the mark.</summary>
    public string Mark
    {
        set
        {
            badge.Text = value;
            badge.Active = value != "";
        }
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>A large button at the side of the screen that opens a place: the shop, the harbour, an offer.</summary>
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

    /// <summary>All that is seen of it, for whoever sets it in motion.</summary>
    public Element Artwork { get; }

    /// <summary>Its name stays readable while face and picture fade. It still answers a press.</summary>
    public bool LooksDisabled { set => (face.Opacity, picture.Opacity) = value ? (0.6f, 0.4f) : (1, 1); }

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

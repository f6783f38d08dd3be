using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A tall card for a business or its worker: a picture, a short description, and a button or plate at the bottom.</summary>
public abstract class BusinessCard(string name) : Element(name)
{
    protected const float Pad = 22, ButtonHeight = 84;

    protected static readonly Colour OwnedInk = "#157A2A", Pale = "#EFF0F1";

    /// <summary>Clears the card and returns the element for its picture.</summary>
    protected Element Begin(bool isSoon, float imageHeight)
    {
        DestroyChildren();
        Add(new Panel(isSoon ? new(22, new Coat(0, "#FFFFFF"), new Coat(2, "#EEF1F5")) : White));
        return Add(new Element("Art") { Clips = true, ClipRadius = 22 }.Put(0, 0, Width, imageHeight));
    }

    protected void AddLock(Element art, float top) =>
        art.Add(new Panel(new(48, new Coat(0, "#FFFFFFB3"), new Coat(3, "#4A6285")))).Put(Width / 2 - 48, top, 96, 96)
            .Add(Icon("LockWhite", margin: 24));

    /// <summary>
    /// Adds a plate to the corner of the picture. It is only as wide as its text, so that it doesn't hide anybody's face.
    /// </summary>
    protected static void AddMark(Element art, Element plate) => art.Add(new Row { Content = { plate } }).Put(12, 12, 210, 44);

    protected void AddWords(string title, string description, IEnumerable<(string Icon, string Text)> features, bool isSoon, float top)
    {
        var words = Add(new Column { Gap = 6, Margin = new(Pad, top + Pad, Pad, ButtonHeight + Pad) });
        words.Add(new Label(title, Text(31, isSoon ? "#3A5070" : Ink) with { Wrap = true, Lines = 2 }));
        words.Add(new Label(description, Plain(22, NavInk) with { Wrap = true, Lines = 4 }) { Height = 96 });
        foreach (var (icon, text) in features)
        {
            var line = words.Add(new Row { Height = 52, Gap = 12 });
            line.Add(new Panel(new(19, new Coat(0, "#E3EEFA"))) { Size = new(38) }).Add(Icon(icon, Blue, 8));
            line.Add(new Label(text, Plain(21, Ink) with { Wrap = true, Lines = 2 }) { Grow = 1 });
        }
    }

    protected T AddAction<T>(T action) where T : Element =>
        Add(action).Put(Pad, Height - ButtonHeight - Pad, Width - 2 * Pad, ButtonHeight);

    protected static Element ComingSoon() => Plate("Coming Soon", "LockWhite", "#2C3E57", Colour.White);
    protected static Element ReachLevel(int level) => Plate($"Reach Level {level}", "Lock", Pale, NavInk);
    protected static Element LevelReached(int level) => Plate($"LEVEL {level}", "CheckWhite", OwnedInk, Colour.White, 22);

    protected static Element Plate(string text, string? icon, Colour face, Colour ink, float size = 26)
    {
        var plate = new Row(text) { Gap = 10, Along = 0.5f, Padding = new(12, 2) };
        plate.Add(new Panel(new(19, new Coat(0, face))) { Floats = true });
        if (icon != null)
            plate.Add(Icon(icon)).Size = new(size + 4);
        plate.Add(new Label(text, Text(size, ink) with { Wrap = true, Lines = 2 }));
        return plate;
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Short ways to place an element, put a surface behind it, and write a time on it.</summary>
public static class ElementKit
{
    /// <summary>Places an element at a fixed position, measured from its parent's top left corner.</summary>
    public static T Put<T>(this T element, float x, float y, float width, float height) where T : Element
    {
        (element.Anchor, element.Offset, element.Size) = (Anchor.TopLeft, new(x, y), new(width, height));
        return element;
    }

    /// <summary>Shows a time such as "7:05". Fast enough for every frame.</summary>
    public static void ShowTime(this Label label, int seconds) => label.Show($"{seconds / 60}:{seconds % 60:00}");

    /// <summary>Puts a surface behind an element: new Column { … }.On(Style.Card).</summary>
    public static T On<T>(this T element, Style style, float radius = 0) where T : Element
    {
        element.Add(new StationUISurface(style, radius) { Floats = true }).Order = 0;
        return element;
    }
}

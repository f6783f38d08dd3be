using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The colours, plates and text styles that both tables' screens use.</summary>
static class TableStyle
{
    public static readonly Colour
        Teal = new(0.1f, 0.34f, 0.29f), Cream = new(1, 0.95f, 0.79f), Gold = new(1, 0.76f, 0.28f), Muted = new(0.3f, 0.36f, 0.29f),
        Line = new(0.78f, 0.53f, 0.22f), Shell = new(1, 0.88f, 0.64f), Paper = new(1, 0.96f, 0.83f), WalletInk = new(0.12f, 0.29f, 0.25f),
        Green = new(0.35f, 0.69f, 0.19f), Red = new(0.82f, 0.23f, 0.2f), Amber = new(0.86f, 0.56f, 0.14f),
        SeaGreen = new(0.2f, 0.54f, 0.43f);

    public static Picture Fan => Game.App.Assets.Picture("casino/table/plate_fan");

    public static RoulettePanel Plate(Colour colour, string name = "", bool glossy = false) =>
        new(colour, name) { SoftStyle = true, Glossy = glossy, Border = Line, Radius = 22, BorderWidth = 2.5f };

    public static TextStyle Words(float size, Colour colour) =>
        new(StationUITheme.TitleFont, size) { Colour = colour, LeastSize = size * 0.65f, Lines = 1 };

    /// <summary>Cream text with an outline in a dark shade of the colour behind it.</summary>
    public static TextStyle WordsOn(Colour face, float size) =>
        Words(size, Cream) with { Outline = 0.11f, OutlineColour = face * new Colour(0.45f, 0.45f, 0.45f) };

    /// <summary>For amounts that are shown over the felt.</summary>
    public static TextStyle Stake(float size) => Words(size, Cream) with { Outline = 0.16f, OutlineColour = "#1B0630" };

    /// <summary>Stretches the element between these shares of its parent's size, counted from the top left corner.</summary>
    public static T Span<T>(this T element, float left, float top, float right, float bottom) where T : Element
    {
        element.Anchor = new(left, top, right, bottom);
        return element;
    }

    /// <summary>Moves the element to where a point of the world is on the screen. Hides it while the point is behind the camera.</summary>
    public static void Follow(this Element mark, Vector3 point)
    {
        var (seen, pivot) = (mark.App.Look.Camera.ToScreen(point), mark.Pivot);
        mark.PutAt(new(seen.X, seen.Y)); // this changes the pivot
        mark.Pivot = pivot ?? mark.Pivot;
        mark.Active = seen.Z > 0;
    }
}

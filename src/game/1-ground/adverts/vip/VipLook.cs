/*
 * Defines the colours, surface finishes and text styles that give the VIP pass its look. The
 * colours and finishes are static values that all users share. A text style starts with Bold or
 * Body, and an outline method can follow, as in Bold(40, Cream).Purple().
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The purple and gold of the VIP pass.</summary>
static class VipLook
{
    public static readonly Colour Cream = "#F8F4E2", Lavender = "#EBA9FF", SoftLavender = "#D9A8F7";
    public static readonly Colour GoldTop = "#FFF3B8", GoldBottom = "#F6BE4F", WelcomeGold = "#FFD873";
    public static readonly Colour PillInk = "#164A16", PlateInk = "#FFF3D0";

    /// <summary>
    /// Static fields are set in the order they are written. Rule reads Lavender, so that colour
    /// must stay above this declaration.
    /// </summary>
    public static readonly Finish
        Board = new(70, new(0, "#B65CFF8C") { Softness = 26 }, new(0, "#FFF0B0", "#C9781B"), new(9, "#54219A", "#26094A")),
        GoldPlate = new(26, new(0, "#1A063080") { Down = 5, Softness = 6 }, new(0, "#FFF6CE", "#A5640F"), new(4, "#FFE684", "#FFB01F"))
        {
            FullAt = 90,
        },
        Pill = new(38, new(0, "#E9FFC4", "#2E8A1C"), new(4, "#C4F77A", "#6CD63A")),
        Tab = new(30, new(0, "#B678EE", "#5B2C94"), new(5, "#5C2A9C", "#3A1470")),
        TabSelected = new(30, new(0, "#FFD96966") { Softness = 12 }, new(0, "#FFF0B0", "#E08E20"), new(6, "#9A4BE6", "#5E23A8")),
        Rule = new(2, new Coat(0, Lavender));

    /// <summary>
    /// LeastSize follows the size: 40 gives 24.
    /// </summary>
    public static TextStyle Bold(float size, Colour colour, Align across = Align.Centre) =>
        new(StationUITheme.TitleFont, size) { LeastSize = size * 0.6f, Colour = colour, Across = across, LineHeight = 1.1f };

    /// <summary>
    /// Only the font differs from Bold, so changes there apply here too.
    /// </summary>
    public static TextStyle Body(float size, Colour colour, Align across = Align.Centre) =>
        Bold(size, colour, across) with { Font = StationUITheme.BodyFont };

    /// <summary>
    /// Returns a copy with both outline values set, so a second outline method in a chain replaces
    /// the first.
    /// </summary>
    public static TextStyle Purple(this TextStyle style) => style with { Outline = 0.11f, OutlineColour = "#240C3E" };
    public static TextStyle ThinPurple(this TextStyle style) => style with { Outline = 0.08f, OutlineColour = "#240C3E" };
    public static TextStyle Green(this TextStyle style) => style with { Outline = 0.1f, OutlineColour = "#1A660C" };
    public static TextStyle Brown(this TextStyle style) => style with { Outline = 0.12f, OutlineColour = "#824608" };
}

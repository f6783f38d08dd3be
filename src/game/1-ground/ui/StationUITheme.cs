using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The look of the interface: colours, text styles and surfaces. The folders next to this file contain the parts that use it.
/// </summary>
public static class StationUITheme
{
    public enum TextRole { Body, Caption, Title, Action, Tab }

    public const float BodySize = 28, CaptionSize = 24, TitleSize = 60, ActionSize = 36, TabSize = 30;

    public static readonly Colour Ink = "#4B2713", Cream = "#FFF5DD", Teal = "#12677B";
    /// <summary>Names of rows on paper.</summary>
    public static readonly Colour DeepInk = "#3A1208";
    /// <summary>Less important texts on paper.</summary>
    public static readonly Colour FadedInk = "#7A563A";
    /// <summary>Options on paper.</summary>
    public static readonly Colour ChoiceInk = "#8A4F1E";
    public static readonly Colour Gain = "#128519", Loss = "#EE1C19";
    public static readonly Colour BehindWindow = "#04090EC2";
    /// <summary>Multiplied with all colours of a surface.</summary>
    public static readonly Colour PressedTint = "#F2DDBE", DisabledTint = "#8F9691C7";

    public const string TitleFont = "Rubik_800ExtraBold", BodyFont = "Rubik_600SemiBold", HudFont = "Oswald_700Bold";

    // texts

    /// <summary>Light texts are for coloured surfaces. Before a text wraps, it shrinks to three quarters of its size.</summary>
    public static TextStyle Text(TextRole role, bool light = false, float size = 0)
    {
        if (size <= 0)
        {
            size = role switch
            {
                TextRole.Caption => CaptionSize,
                TextRole.Title => TitleSize,
                TextRole.Action => ActionSize,
                TextRole.Tab => TabSize,
                _ => BodySize,
            };
        }
        var title = role is TextRole.Title or TextRole.Action;
        return new(title ? TitleFont : BodyFont, size)
        {
            LeastSize = size * 0.75f,
            Colour = light ? Cream : Ink,
            Outline = title && light ? 0.07f : 0,
            LineHeight = 1.12f,
        };
    }

    /// <summary>The text style on a surface of this style.</summary>
    public static TextStyle TextOn(Style style, float size = ActionSize)
    {
        var text = Text(TextRole.Action, IsColoured(style), size);
        return style switch
        {
            Style.Header => text with { Outline = 0.1f, OutlineColour = "#0F333D" },
            Style.Secondary => text with { Outline = 0.1f, OutlineColour = "#08388C" },
            Style.Buy => text with { Outline = 0.1f, OutlineColour = "#0A5C0A" },
            _ => text,
        };
    }

    static bool IsColoured(Style style) => style is Style.Buy or Style.Secondary or Style.Close or Style.Header or Style.Dark;

    // the HUD

    /// <summary>The HUD is designed for a window of this size.</summary>
    public static readonly Vector2 HudSize = new(1661, 808);
    public static readonly Colour HudInk = "#0D364E";

    const float LeastOnHud = 15.6f; // 12 pixels in a window of 1280 × 720

    public static TextStyle Hud(float size, Colour colour, Align across = Align.Start) => new(HudFont, size)
    {
        LeastSize = MathF.Min(size, MathF.Max(size * 0.75f, LeastOnHud)),
        Colour = colour,
        Bold = 0.015f, // rounds the corners
        BoldFont = HudFont,
        Across = across,
        LineHeight = 1.1f,
        Lines = 1,
    };

    // surfaces

    static readonly Dictionary<(Style, float, ControlState), Finish> finishes = [];

    static float SurfaceRadius(Style style) => style switch
    {
        Style.Window => 36,
        Style.Card or Style.Row or Style.Well => 28,
        Style.Header => 26,
        Style.Close or Style.Tab or Style.Selected => 24,
        _ => 30,
    };

    public static Finish Finish(Style style, float radius = 0, ControlState state = ControlState.Normal)
    {
        if (radius <= 0)
            radius = SurfaceRadius(style);
        if (!finishes.TryGetValue((style, radius, state), out var finish))
            finishes[(style, radius, state)] = finish = new(radius, [.. Coats(style, state)])
            {
                FullAt = 90,
                Boldness = style == Style.Window ? 1.2f : 1,
            };
        return finish;
    }

    static IEnumerable<Coat> Coats(Style style, ControlState state)
    {
        if (style == Style.Row)
            return [new(0, "#DEB474") { Down = 3 }, new(0, "#FFFFFF", "#ECC88E"), new(2, "#FFFDF4", "#FFF4DC")];
        if (style == Style.Well)
            return [new(0, "#E2BE84", "#FFFCEE"), new(2, "#EDCE9A", "#FAE2B4")];
        if (style == Style.Window)
        {
            return [new(0, "#2E160580") { Down = 18, Softness = 32 }, new(0, "#140B0342") { Down = 6 },
                new(0, "#FFF4C4", "#8E551A"), new(2, "#FFE18A", "#D49124"), new(5, "#FFD969", "#FFB629"),
                new(12, "#996827", "#FFF7D7"), new(15, "#FFF8E4", "#FFE7AA")];
        }

        var (top, foot) = Face(style);
        Colour InState(Colour colour) => state switch
        {
            ControlState.PointedAt => colour.Mix(Colour.White, 0.1f),
            ControlState.Disabled => colour.Mix(colour.Grey, 0.8f),
            _ => colour,
        };
        Coat CoatInState(float inset, Colour top, Colour foot) => new(inset, InState(top), InState(foot));
        List<Coat> coats = [new(0, "#2E160540") { Down = 7, Softness = 12 }, new(0, "#140B0342") { Down = 5 }];
        if (state == ControlState.PointedAt)
            coats.AddRange([new(-5, "#FFBE28"), new(-2.5f, Colour.White)]);
        coats.AddRange([
            CoatInState(0, "#FFF4C4", "#8E551A"),
            CoatInState(2, "#FFE18A", "#D49124"),
            CoatInState(4, top.Mix(Colour.White, 0.65f), foot * new Colour(0.8f, 0.8f, 0.8f)),
            CoatInState(6, top, foot)]);
        if (style is Style.Header or Style.Buy or Style.Secondary or Style.Close or Style.Selected)
            coats.Add(new(9, "#FFFFFF85", "#FFFFFF05") { Sides = new(5, 0), MostHeight = 9, Radius = 4 });
        return coats;
    }

    static (Colour Top, Colour Foot) Face(Style style) => style switch
    {
        Style.Buy => ("#8CF321", "#0DA600"),
        Style.Secondary => ("#24D5FF", "#0086D9"),
        Style.Close => ("#FF8570", "#D52924"),
        Style.Selected => ("#FFDC63", "#F3A517"),
        Style.Header => ("#168D9F", "#06485F"),
        Style.Dark => ("#225467", "#0B2736"),
        _ => ("#FFFAE7", "#FFEAC0"),
    };

    // icons

    static readonly Dictionary<string, Picture> icons = [];

    public static Picture Portrait(string worker) => Game.App.Assets.Picture("staff/" + worker);

    /// <summary>Returns an icon by its name, such as "Plus". Fast enough for every frame.</summary>
    public static Picture Icon(string name) =>
        icons.TryGetValue(name, out var icon) ? icon : icons[name] = Game.App.Assets.Picture("icons/" + name);
}

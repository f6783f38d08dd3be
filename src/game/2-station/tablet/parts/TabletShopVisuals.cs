using Tollaven.Engine;

namespace Tollaven;

/// <summary>The look of the tablet's screen: flat white faces with a faint shadow, and blue for what is selected.</summary>
public static class TabletShopVisuals
{
    public static readonly Colour Ink = "#052249", NavInk = "#4B6585", Muted = "#73859D", Blue = "#1184FF", Thumb = "#73859D66";
    /// <summary>The boat market's colours.</summary>
    public static readonly Colour SeaBlue = "#0E7490", Deep = "#084860", Foam = "#D6F2F7";

    static readonly Coat haze = new(-1, "#33291F15") { Down = 4, Softness = 5 }, edge = new(0, "#33291F14") { Down = 4 };

    public static readonly Finish
        Clear = new(16, []),
        White = Face(24, "#FFFFFF", "#EBE9E7", "#FEFEFE", "#FAF8F6"),
        Grey = Face(18, "#FFFFFE", "#E3E1DF", "#FCFCFB", "#F3F1EF"),
        BlueFace = Face(24, "#A0CEFF", "#107FF5", "#1184FF", "#0C6FDC"),
        SeaFace = Face(24, "#8FD3E2", SeaBlue, "#2A9BB8", SeaBlue),
        Green = Face(30, "#A8E5B3", "#24B63E", "#1DAE3B", "#178A2E"),
        PaleBlue = new(16, new Coat(0, "#DEEDFF")),
        PictureWell = new(14, new Coat(0, "#E8F3FD", "#FAF7F1")),
        TotalWell = new(18, new Coat(0, "#E2F0FF", "#EEF6FF")),
        Logo = new(26, new Coat(0, "#78CEFF", "#1170E8")),
        Background = new(0, new Coat(0, "#E2EEFA", "#EEF0F2")),
        BelowHeader = new(0, new Coat(0, "#E2EEFA", "#E3EEFA")),
        Header = new(0, new Coat(0, "#FFFFFF", "#F8FAFC")),
        HeaderLine = new(0, new Coat(0, "#1184FF29")),
        Divider = new(0, new Coat(0, Muted.Fade(0.16f))),
        Ground = new(64, new Coat(0, "#33291F30") { Softness = 12 }),
        MoreBelow = new(0, new Coat(0, "#ECF0F400", "#EDF0F3"));

    /// <summary>For disabled buttons with a white face, which can't turn grey.</summary>
    public const float PaleOpacity = 0.55f;

    static readonly Dictionary<Finish, Finish> lit = new() { [Clear] = new(16, new Coat(0, "#1184FF14")) }, off = [];

    static Finish Face(float radius, Colour rim, Colour rimFoot, Colour top, Colour foot) =>
        new(radius, haze, edge, new(0, rim, rimFoot), new(1.4f, top, foot));

    /// <summary>The face of a button while the mouse points at it.</summary>
    public static Finish Lit(Finish finish) => Recoloured(finish, lit, Lit);

    /// <summary>The grey face of a disabled button. White faces stay as they are.</summary>
    public static Finish Off(Finish finish) =>
        finish.Coats is [.., var face] && !IsWhite(face.Top) ? Recoloured(finish, off, colour => colour.Mix("#8894A6", 0.85f)) : finish;

    static Finish Recoloured(Finish finish, Dictionary<Finish, Finish> done, Func<Colour, Colour> change)
    {
        Coat Change(Coat coat) => coat.Top.A < 1 ? coat : coat with { Top = change(coat.Top), Foot = change(coat.Foot) };
        if (!done.TryGetValue(finish, out var other))
            done[finish] = other = finish with { Coats = [.. finish.Coats.Select(Change)] };
        return other;
    }

    static bool IsWhite(Colour colour) => MathF.Min(colour.R, MathF.Min(colour.G, colour.B)) > 0.8f;

    /// <summary>Brightens a colour, but not so much that white letters become hard to read. White turns slightly blue.</summary>
    static Colour Lit(Colour colour) => IsWhite(colour)
        ? colour.Mix("#C4E1FF", 0.35f)
        : new(MathF.Min(1, colour.R * 1.08f), MathF.Min(1, colour.G * 1.08f), MathF.Min(1, colour.B * 1.08f));

    public static TextStyle Text(float size, Colour colour, Align across = Align.Start, string weight = "700Bold") =>
        new("Rubik_" + weight, size)
        {
            LeastSize = size * 0.7f,
            Colour = colour,
            Across = across,
            LineHeight = 1.12f,
        };

    /// <summary>Lettering for sentences and small print.</summary>
    public static TextStyle Plain(float size, Colour colour) => Text(size, colour, weight: "500Medium");
    /// <summary>The boldest lettering, for amounts.</summary>
    public static TextStyle Heavy(float size, Colour colour, Align across = Align.End) => Text(size, colour, across, "800ExtraBold");

    public static PictureView Icon(string name, Colour? tint = null, float margin = 0) =>
        new IconView(name) { Tint = tint ?? Colour.White, Margin = margin };

    public static PictureView Artwork(string path) => new(Game.App.Assets.Picture(path)) { Sizing = Sizing.Visible };

    /// <summary>The path of an item's picture. In the boat market's shop, the pump is on a pier.</summary>
    public static string PictureOf(OrderItemData data, bool atHarbour) =>
        atHarbour && data.furnitureType == Furnitures.FurnitureTypes.GusPump ? "furniture/HarbourGasPump" : data.picture;

    /// <summary>Shows how much is in a load or a box.</summary>
    public static Label ContentsCaption(OrderItemData data, float size) =>
        data.isFuel
            ? new LocalizedText("{0} L", Plain(size, NavInk), data.fuelAmount)
            : new LocalizedText("{0} / box", Plain(size, NavInk), data.itemCount);
}

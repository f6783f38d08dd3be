using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The style of the rented shops' own screens: dark violet with golden edges.</summary>
public static class ShopNightArt
{
    /// <summary>The screen size for which all sizes and positions are given.</summary>
    public static readonly Vector2 Reference = new(2280, 1053);
    const float LeastSize = 20; // smaller text can't be read

    public static readonly Colour White = "#FFFFFF", Lilac = "#B9AEE6", Pale = "#E8E2FF", Mist = "#D9D0FF", Night = "#1A1040",
        MoneyInk = "#8DFF7A", MoneyEdge = "#0B3A12", Gold = "#FFD65A", GoldTop = "#FFF7C2", GoldFoot = "#FFB92E", GoldEdge = "#3D2300",
        GoldInk = "#4A2600", FullEdge = "#5A3300", AllInk = "#FFE9A8", AllEdge = "#2A1A66", ButtonEdge = "#0B4A14",
        GoldButtonEdge = "#6A3F00", RedEdge = "#4A1206", Faded = "#FFFFFF80";

    public static readonly Finish
        Plate = new(30, new(-6, "#0B062080") { Down = 12, Softness = 10 }, new(-7, "#7A4A10") { Down = 8 },
            new(-7, "#FFF0A8", "#E09A22"), new(-2, Night), new(0, "#40308F", "#231659")),
        PanelGlow = new(30, new Coat(-14, "#FFD65AE6") { Softness = 26 }),
        Well = new(20, new(0, "#6650C4B3") { Down = 2 }, new(0, "#150C38", "#211552")),
        Chip = new(14, new(0, "#6650C4") { Down = 2 }, new(0, "#150C38", "#211552")),
        Gain = new(12, new(0, "#35B05C"), new(2, "#0F3D24", "#14532E")),
        Stage = new(24, new(-3, Night), new(0, "#FFF0A8", "#E09A22"), new(3, "#FFE9B8", "#FFB868")),
        ChipGold = Raised(14, GoldButtonEdge, "#FFE56E", "#F5A312"),
        ChipRed = Raised(14, RedEdge, "#FF7A5C", "#D92A1C"),
        ButtonGreen = Raised(22, ButtonEdge, "#8CF321", "#0DA600"),
        ButtonGold = Raised(22, GoldButtonEdge, "#FFE56E", "#F5A312");

    public static TextStyle Words(float size, Colour colour, Align across = Align.Centre, Colour? edge = null) =>
        new(StationUITheme.TitleFont, size)
        {
            Colour = colour,
            Across = across,
            LeastSize = MathF.Max(size / 2, LeastSize),
            LineHeight = 1,
            Outline = edge == null ? 0 : 0.1f,
            OutlineColour = edge ?? Colour.Clear,
            Shadow = edge ?? Colour.Clear,
        };

    public static TextStyle Golden(float size, Align across = Align.Centre) =>
        Words(size, GoldTop, across, GoldEdge) with { Foot = GoldFoot };

    /// <summary>The lighter band along the top of a plate.</summary>
    public static Element Head(float height) => new("Head")
    {
        Height = height + 4,
        Clips = true,
        Content =
        {
            new Panel(new(30, new(0, "#8062EA", "#4028A0"), Gloss(26))) { Height = height + 40 },
            new Panel(new(0, new Coat(0, Night))) { Anchor = Anchor.BottomSide, Height = 4 },
        },
    };

    /// <summary>Makes a button with this background. It also shows the key that presses it.</summary>
    public static Button Press(string name, Finish face, string key, Action? clicked = null, bool keyBelow = false)
    {
        var button = new Button(null, name);
        button.Add(new ButtonFeel(button, button.Add(new Panel(face))));
        button.Add(new ButtonKey(button, key, keyBelow));
        if (clicked != null)
            button.Clicked.Add(clicked);
        return button;
    }

    /// <summary>Adds a picture in a small frame with a warm background.</summary>
    public static PictureView StageIcon(Element parent, float x, float y, float size) =>
        parent.Add(new Panel(Stage with { Radius = size / 6 }).Put(x, y, size, size))
            .Add(new PictureView { Margin = 0.07f * size, Sizing = Sizing.Visible });

    /// <summary>Formats a duration in the player's language, rounded up to whole minutes.</summary>
    public static string Duration(double seconds)
    {
        var minutes = double.IsFinite(seconds) ? (int)Math.Max(1, Math.Ceiling(seconds / 60)) : 1;
        return minutes < 60 ? Loc.F("{0}m", minutes) : Loc.F("{0}h {1}m", minutes / 60, $"{minutes % 60:00}");
    }

    static Finish Raised(float radius, Colour edge, Colour top, Colour foot) =>
        new(radius, new(-3, edge) { Down = 4 }, new(-3, edge), new(0, top.Mix(White, 0.6f), foot), new(2.5f, top, foot), Gloss(12));

    static Coat Gloss(float sides) => new(5, "#FFFFFF80", "#FFFFFF08") { Sides = new(sides, 0), MostHeight = 10, Radius = 5 };

    /// <summary>A progress bar.</summary>
    public sealed class Bar : Element
    {
        const float Round = 99, Tile = 32, TilesPerSecond = 0.82f;

        static readonly Finish well = new(Round, new(0, "#6650C4") { Down = 2 }, new(0, "#0E0828")),
            filling = new(Round, new Coat(0, "#B6FF6A", "#25BE41"));

        readonly Element fill;

        public Bar() : base("Bar")
        {
            Add(new Panel(well));
            fill = Add(new Panel(filling) { Anchor = Anchor.LeftSide, Margin = 3, Clips = true, Active = false });
        }

        /// <summary>Sets the progress, from 0 to 1. A small share is still shown as wide as the bar is high.</summary>
        public void Set(float share)
        {
            var high = Height - 6;
            fill.Active = share > 0.001f;
            fill.Width = MathF.Max(high, MathF.Min(share, 1) * (Width - 6));
            fill.ClipRadius = high / 2;
        }

        /// <summary>Adds moving stripes. The bar on the sign in the street has none.</summary>
        public Bar Striped()
        {
            var stripes = fill.Add(new Stripes().Put(-2 * Tile, 0, Width + 2 * Tile, Height - 6));
            stripes.Add(new EachFrame(() => stripes.Position = new((float)(App.Real.Now * TilesPerSecond % 1) * Tile, 0, 0)));
            return this;
        }

        sealed class Stripes() : Shape(name: "Stripes")
        {
            protected override void Draw(Pen pen, Vector2 size)
            {
                for (var x = 0f; x < size.X; x += Tile)
                    pen.Form([new(x + size.Y, 0), new(x + size.Y + 14, 0), new(x + 14, size.Y), new(x, size.Y)], "#FFFFFF50", "#FFFFFF38");
            }
        }
    }
}

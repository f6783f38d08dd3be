using Tollaven.Engine;

namespace Tollaven;

/// <summary>The text styles of the casino's games: a gradient of two colours with a dark outline and a soft shadow.</summary>
public static class SlotHudTypography
{
    public static readonly Colour GoldTop = new(1, 0.98f, 0.77f), GoldBottom = new(1, 0.84f, 0.35f);

    public static TextStyle Words(float size, Colour top, Colour bottom) => new(StationUITheme.TitleFont, size)
    {
        LeastSize = size * 0.6f,
        Lines = 1,
        Colour = top,
        Foot = bottom,
        Outline = 0.04f,
        OutlineColour = new(0.15f, 0.075f, 0.02f, 0.95f),
        Shadow = new(0.005f, 0.012f, 0.02f, 0.85f),
        ShadowOffset = new(0, 0.05f),
        ShadowSoftness = 0.03f,
    };

    /// <summary>Uses a narrow font, for bets, wins and balances.</summary>
    public static TextStyle Figures(float size, Colour top, Colour bottom) =>
        Words(size, top, bottom) with { Font = StationUITheme.HudFont };
}

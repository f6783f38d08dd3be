/*
 * Paints the pictures that ExpansionLot hangs on its tape and billboard, and words their captions.
 * Tape and Sign lay down the background first, then hand the text to Caption, which translates it,
 * measures it and fits it in beside an icon. Nothing is kept between calls, so ExpansionLot asks
 * for new pictures when readiness or language changes.
 */
using Tollaven.Engine;
using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>Paints the tape and the billboard of a lot: yellow with a padlock, or green with the price once it can be bought.</summary>
public static class ExpansionLotArt
{
    static readonly Colour Yellow = "#FFC814", Ink = "#17181A", Green = "#22B24C", GreenInk = "#147A33";

    static string TapeCaption(Entry entry, bool ready) =>
        ready ? $"OPEN {StationCurrencyFormatter.Balance(entry.price)}" : $"LEVEL {entry.requiredLevel}";

    /// <summary>
    /// ExpansionLot shows the same wording as its own caption. Translation only happens in Caption,
    /// when the text is painted.
    /// </summary>
    public static string SignCaption(Entry entry, bool ready) =>
        ready ? $"OPEN IN SHOP  {StationCurrencyFormatter.Balance(entry.price)}" : $"UNLOCKS AT LEVEL {entry.requiredLevel}";

    public static Picture Tape(Entry entry, bool ready) => Easel.Paint(512, 86, easel =>
    {
        var ink = ready ? GreenInk : Ink;
        easel.Fill(new(0, 0, 512, 86), ink);
        easel.Fill(new(0, 5, 512, 76), ready ? Green : Yellow);
        easel.Stripes(new(0, 5, 113, 76), 47, ink);
        Caption(easel, TapeCaption(entry, ready), ready, new(113, 0, 399, 86), 53);
    });

    public static Picture Sign(Entry entry, bool ready) => Easel.Paint(1024, 666, easel =>
    {
        var (whole, poster, foot) = (new Rect(0, 0, 1024, 666), new Rect(30, 163, 964, 340), new Rect(30, 503, 964, 133));
        easel.Fill(whole, Yellow);
        // The stripes remain visible only as a frame 30 pixels wide, because title, poster and
        // foot are painted over them afterwards.
        easel.Stripes(whole, 66, Ink);
        var art = Game.App.Assets.Picture(entry.image);
        // Cuts a full-width strip with the poster's proportions, so the art isn't distorted. For
        // art of 964 by 964 pixels the strip is 340 high, and a signBand of 0.72 starts it 624 *
        // 0.72 = 449 pixels down.
        var seen = art.Width * poster.Height / poster.Width;
        easel.Draw(art, poster, new(0, (art.Height - seen) * entry.signBand, art.Width, seen));
        if (!ready)
            easel.Fill(poster, Colour.White.Fade(0.12f));
        easel.Fill(new(30, 30, 964, 133), entry.theme);
        easel.Write(Loc.Upper(Loc.T(entry.title)), new(StationUITheme.TitleFont, 98) { LeastSize = 40 }, new(54, 30, 916, 133));
        easel.Fill(foot, ready ? Green : Yellow);
        easel.Fill(foot with { Height = 5 }, Ink);
        Caption(easel, SignCaption(entry, ready), ready, foot, 82);
    });

    /// <summary>Draws a tick or a padlock and the text, centred together. If necessary, both shrink to 90% of the width.</summary>
    static void Caption(Easel easel, string english, bool ready, Rect room, float size)
    {
        const float Icon = 0.8f, Gap = 0.3f; // relative to the font size
        var (text, style) = (Loc.T(english), new TextStyle(StationUITheme.TitleFont, size) { Colour = ready ? Colour.White : Ink });
        var width = (Icon + Gap) * size + style.Measure(text).X;
        // On the tape, text 400 pixels wide makes 1.1 * 53 + 400 = 458. Only 0.9 * 399 = 359 fit,
        // so everything shrinks to 0.78. Shorter text keeps its size.
        var share = MathF.Min(1, 0.9f * room.Width / width);
        (size, width) = (size * share, width * share);
        var left = room.Centre.X - width / 2;
        easel.Draw(StationUITheme.Icon(ready ? "CheckWhite" : "LockWhite"),
            new(left, room.Centre.Y - Icon * size / 2, Icon * size, Icon * size), ink: style.Colour);
        easel.Write(text, style with { Size = size, Across = Align.Start }, room with { X = left + (Icon + Gap) * size });
    }
}

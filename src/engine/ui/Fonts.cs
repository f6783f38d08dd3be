using SkiaSharp;
using Topten.RichTextKit;

namespace Tollaven.Engine;

/// <summary>A font with the measures that layouts need. They are shares of the font size.</summary>
sealed class Font
{
    const string CounterLetters = "0123456789.,:;/$%+-−xXL()  ";

    readonly Dictionary<char, (ushort Glyph, float Width)> counter = [];

    public Font(string name)
    {
        Face = SKTypeface.FromFile(Assets.Font(name)) ?? throw new InvalidDataException($"{name} is not a font.");
        Outlines = new SKFont(Face, GlyphSheet.Em) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        Capitals = Outlines.Metrics.CapHeight / GlyphSheet.Em;
        foreach (var letter in CounterLetters)
        {
            if (Outlines.GetGlyph(letter) is var glyph and not 0)
                counter[letter] = (glyph, WidthOf(glyph));
        }
        WidestDigit = counter.Where(pair => char.IsAsciiDigit(pair.Key)).Select(pair => pair.Value.Width).DefaultIfEmpty().Max();
    }

    public SKTypeface Face { get; }
    public SKFont Outlines { get; }
    /// <summary>The height of capital letters.</summary>
    public float Capitals { get; }
    public float WidestDigit { get; }

    public float WidthOf(ushort glyph)
    {
        Span<float> width = [0];
        Outlines.GetGlyphWidths([glyph], width, default);
        return width[0] / GlyphSheet.Em;
    }

    /// <summary>True for texts such as "$1,250". They need no shaping, so they can change in every frame.</summary>
    public bool HasOnlyCounterLetters(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            if (!counter.ContainsKey(letter))
                return false;
        }
        return true;
    }

    public (ushort Glyph, float Width) Letter(char letter) => counter[letter];
}

/// <summary>All fonts of the game. Letters that are missing in a font are taken from one for their script.</summary>
public static class Fonts
{
    static readonly Dictionary<string, Font> byName = [];
    static readonly Dictionary<SKTypeface, Font> byFace = [];
    static readonly HashSet<int> missing = [];
    static string[] others = OthersFor("");

    /// <summary>Only one thread at a time can lay out texts and render letters.</summary>
    internal static Lock Gate { get; } = new();
    internal static GlyphSheet Sheet { get; } = new();

    static Fonts()
    {
        // The system's fonts are not used, so texts look the same on every computer.
        FontMapper.Default = new Mapper();
        FontFallback.CharacterMatcher = new Matcher();
    }

    /// <summary>
    /// The player's language, such as "ja" or "zh-TW". Chinese, Japanese and Korean share characters but write them differently, so the
    /// language decides which font is tried first.
    /// </summary>
    public static string Language
    {
        set
        {
            lock (Gate)
                others = OthersFor(value);
        }
    }

    static string[] OthersFor(string language)
    {
        string[] fonts = ["NotoSansArabic_800ExtraBold", "NotoSansThai_800ExtraBold", "NotoSansJP_800ExtraBold",
            "NotoSansTC_800ExtraBold", "NotoSansKR_800ExtraBold", "Rubik_700Bold"];
        var own = language.Split('-')[0] switch { "ja" => "JP", "ko" => "KR", "zh" => "TC", _ => "?" };
        return [.. fonts.OrderByDescending(font => font.StartsWith("NotoSans" + own))];
    }

    /// <summary>Renders a font's basic letters and digits in advance, so that the game doesn't stall when one first appears.</summary>
    public static void Prepare(string name)
    {
        for (var letter = ' '; letter <= '~'; letter++)
        {
            lock (Gate) // locked for each letter, so that other threads don't have to wait for all of them
                Sheet.Get(Get(name), Get(name).Outlines.GetGlyph(letter));
        }
    }

    /// <summary>Renders the letters of some texts in advance. Also loads the fonts for their scripts, which takes longest.</summary>
    public static void Prepare(IEnumerable<string> texts, TextStyle style)
    {
        var layout = new TextLayout();
        foreach (var text in texts)
        {
            layout.Set(text, style, new(float.MaxValue));
            foreach (ref readonly var letter in layout.Letters)
            {
                lock (Gate)
                    Sheet.Get(letter.Font, letter.Glyph);
            }
        }
    }

    internal static Font Get(string name)
    {
        if (!byName.TryGetValue(name, out var font))
        {
            byName[name] = font = new Font(name);
            byFace[font.Face] = font;
        }
        return font;
    }

    internal static Font Of(SKTypeface face) => byFace[face];

    sealed class Mapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Get(style.FontFamily).Face;
    }

    sealed class Matcher : ICharacterMatcher
    {
        public SKTypeface MatchCharacter(string family, int weight, int width, SKFontStyleSlant slant, string[] languages, int letter)
        {
            foreach (var name in others)
            {
                if (Get(name).Outlines.ContainsGlyph(letter))
                    return Get(name).Face;
            }
            if (letter > 32 && missing.Add(letter))
                Log.Here.Error($"No font has the letter \"{char.ConvertFromUtf32(letter)}\" (U+{letter:X4}).");
            return Get(others[0]).Face;
        }
    }
}

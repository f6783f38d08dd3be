using SkiaSharp;
using Topten.RichTextKit;

namespace Tollaven.Engine;

/// <summary>One font: its outlines and the measures texts are set by, all as shares of the size.</summary>
sealed class Font
{
    const string CounterLetters = "0123456789.,:;/$%+-−xXL()  ";

    readonly Dictionary<char, (ushort Glyph, float Width)> counter = [];

    public Font(string name)
    {
        Face = SKTypeface.FromFile(Assets.Font(name)) ?? throw new InvalidDataException($"{name} is no font.");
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
    /// <summary>Height of the capitals.</summary>
    public float Capitals { get; }
    public float WidestDigit { get; }

    public float WidthOf(ushort glyph)
    {
        Span<float> width = [0];
        Outlines.GetGlyphWidths([glyph], width, default);
        return width[0] / GlyphSheet.Em;
    }

    /// <summary>Letters that counters are made of are set without shaping, so that they may run every frame.</summary>
    public bool Counts(ReadOnlySpan<char> text)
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

/// <summary>The fonts beside the program, shared by everyone. Letters that a font lacks come from the script's own.</summary>
public static class Fonts
{
    static readonly Dictionary<string, Font> byName = [];
    static readonly Dictionary<SKTypeface, Font> byFace = [];
    static readonly HashSet<int> missing = [];
    static string[] others = OthersFor("");

    /// <summary>Text is set and letters are cut by one thread at a time.</summary>
    internal static Lock Gate { get; } = new();
    internal static GlyphSheet Sheet { get; } = new();

    static Fonts()
    {
        // No fonts of the system: every machine shows the same.
        FontMapper.Default = new Mapper();
        FontFallback.CharacterMatcher = new Matcher();
    }

    /// <summary>Such as "ja" or "zh-TW": Chinese, Japanese and Korean share signs but write them differently.</summary>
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

    /// <summary>Cuts a font's plain letters and digits ahead, so that no counter stumbles over its first 7.</summary>
    public static void Prepare(string name)
    {
        for (var letter = ' '; letter <= '~'; letter++)
        {
            lock (Gate) // letter by letter, so that another thread's text need not wait for all
                Sheet.Get(Get(name), Get(name).Outlines.GetGlyph(letter));
        }
    }

    /// <summary>Cuts the letters of texts ahead: of scripts that nothing else shows, the first one loads a font.</summary>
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

using System.Numerics;
using System.Runtime.CompilerServices;

namespace Tollaven.Engine;

/// <summary>A text in the interface.</summary>
public class Label(string text, TextStyle style, string name = "") : Graphic(name)
{
    readonly TextLayout layout = new();
    TextLayout fitted = new(), fittedBefore = new(), fittedFirst = new();
    string? written = text;
    char[] letters = text.ToCharArray();
    int length = text.Length, shownLetters = int.MaxValue;
    string? translated;
    int language = -1;

    static Func<ReadOnlySpan<char>, string?>? translation;
    static int languages;

    /// <summary>From the game's own words to the player's, or null where they are the same. Set anew, every label asks again.</summary>
    public static Func<ReadOnlySpan<char>, string?>? Translation
    {
        set
        {
            translation = value;
            languages++;
        }
    }

    public TextStyle Style
    {
        get => style;
        set
        {
            if (ReferenceEquals(style, value))
                return;
            style = value;
            Redraw();
        }
    }

    public string Text
    {
        get => written ??= new(letters, 0, length);
        set
        {
            if (!Show(value.AsSpan()))
                return;
            written = value;
        }
    }

    /// <summary>For numbers that run: label.Show($"{coins:N0}") leaves no garbage behind.</summary>
    public void Show(ref DefaultInterpolatedStringHandler text)
    {
        Show(text.Text);
        text.Clear();
    }

    /// <summary>True when it is another text than before.</summary>
    public bool Show(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(letters.AsSpan(0, length)))
            return false;
        if (letters.Length < text.Length)
            letters = new char[Math.Max(text.Length, 16)];
        text.CopyTo(letters);
        length = text.Length;
        written = null;
        language = -1;
        Redraw();
        return true;
    }

    /// <summary>What the player reads; null where that is the text itself.</summary>
    protected virtual string? Translate(ReadOnlySpan<char> text) => translation?.Invoke(text);

    ReadOnlySpan<char> Translated
    {
        get
        {
            if (language != languages)
            {
                language = languages;
                translated = IsVerbatim ? null : Translate(letters.AsSpan(0, length));
                Redraw();
            }
            return translated == null ? letters.AsSpan(0, length) : translated;
        }
    }

    /// <summary>While it is being typed: how many letters can be seen.</summary>
    public int ShownLetters
    {
        get => shownLetters;
        set
        {
            if (shownLetters == value)
                return;
            shownLetters = value;
            Redraw();
        }
    }

    /// <summary>How many letters the text has, without its marks.</summary>
    public int LetterCount
    {
        get
        {
            SetNow();
            return layout.Length;
        }
    }

    /// <summary>The size that the text is shown in, after shrinking.</summary>
    public float FontSize
    {
        get
        {
            SetNow();
            return layout.FontSize;
        }
    }

    public int LineCount
    {
        get
        {
            SetNow();
            return layout.Lines;
        }
    }

    /// <summary>Too long for its room even at its least size: it ends in "…", breaks inside a word or stands out at the sides.</summary>
    public bool IsCut
    {
        get
        {
            SetNow();
            return layout.IsCut || layout.Size.X > Bounds.Width + 1;
        }
    }

    /// <summary>What its letters cover in the window, from the first line's capitals to the last one's foot.</summary>
    public Rect Ink
    {
        get
        {
            SetNow();
            Rect? ink = null;
            foreach (ref readonly var letter in layout.Letters)
                ink = ink?.With(PlaceOf(letter)) ?? PlaceOf(letter);
            return (ink ?? default).Moved(ToCanvas * (Canvas?.Scaling ?? Matrix3x2.Identity));
        }
    }

    /// <summary>Where a letter stands (marks don't count), as high as a capital; nothing when it was cut off.</summary>
    public Rect PlaceOf(int letter)
    {
        SetNow();
        foreach (ref readonly var each in layout.Letters)
        {
            if (each.Index == letter)
                return PlaceOf(each);
        }
        return default;
    }

    static Rect PlaceOf(in TextLayout.Letter letter)
    {
        var high = letter.Font.Capitals * letter.Size;
        return new(letter.Place.X, letter.Baseline - high, letter.Font.WidthOf(letter.Glyph) * letter.Size, high);
    }

    void SetNow() => layout.Set(Translated, style, Bounds.Size);

    public override Vector2 Fit(float width)
    {
        // Parents ask for widths in turn: what they would like and what they got, and a row within a row for a third.
        if (fittedBefore.Width == width)
            (fitted, fittedBefore) = (fittedBefore, fitted);
        else if (fitted.Width != width)
            (fitted, fittedBefore, fittedFirst) = (fittedFirst, fitted, fittedBefore);
        fitted.Set(Translated, style, new(width, float.MaxValue));
        return fitted.Size;
    }

    internal override Kind Draws => Kind.Letters;

    private protected override bool LooksDifferent() => language != languages;

    private protected override void Draw(Sketch sketch, float pixel)
    {
        SetNow();
        lock (Fonts.Gate)
        {
            // Pass by pass, else the outline of one letter covers its neighbour.
            if (style.Shadow.A > 0)
                Pass(sketch, pixel, style.Bold + style.Outline, style.Shadow, style.Shadow, style.ShadowOffset, style.ShadowSoftness);
            if (style.Outline > 0)
                Pass(sketch, pixel, style.Bold + style.Outline, style.OutlineColour, style.OutlineColour, default, 0);
            Pass(sketch, pixel, style.Bold, style.Colour, style.Foot ?? style.Colour, default, 0, isFace: true);
        }
    }

    void Pass(Sketch sketch, float pixel, float grow, Colour top, Colour foot, Vector2 offset, float softness, bool isFace = false)
    {
        const float Range = 2f * GlyphSheet.Reach / GlyphSheet.Em; // what the field spans, as a share of the size
        foreach (ref readonly var letter in layout.Letters)
        {
            if (letter.Index >= shownLetters)
                continue;
            var cell = Fonts.Sheet.Get(letter.Font, letter.Glyph);
            if (cell.Width == 0)
                continue;
            var scale = letter.Size / GlyphSheet.Em;
            // The field reaches further than most letters need, and every pixel left out is one less to look up.
            var spare = MathF.Max(0, GlyphSheet.Reach - (grow + softness) * GlyphSheet.Em - pixel / scale - 1);
            var place = letter.Place + new Vector2(cell.Left + spare, cell.Top + spare) * scale + offset * letter.Size;
            var room = new Vector2(cell.Width - 2 * spare, cell.Height - 2 * spare);
            var size = room * scale;
            var (high, low) = (top, foot);
            if (isFace && letter.Colour is { } own)
                high = low = own;
            var edge = 0.5f - grow / Range;
            var sharpness = Range * letter.Size / (pixel + 2 * softness * letter.Size);
            var capitals = letter.Font.Capitals * letter.Size;
            var (above, below) = (high, low);
            if (high != low)
            {
                above = high.Mix(low, (place.Y - letter.Baseline + capitals) / capitals);
                below = high.Mix(low, (place.Y + size.Y - letter.Baseline + capitals) / capitals);
            }
            var spot = new Vector2(cell.X + spare, cell.Y + spare);
            var first = sketch.Add(place, above, spot, edge, sharpness);
            sketch.Add(place + new Vector2(size.X, 0), above, spot + new Vector2(room.X, 0), edge, sharpness);
            sketch.Add(place + size, below, spot + room, edge, sharpness);
            sketch.Add(place + new Vector2(0, size.Y), below, spot + new Vector2(0, room.Y), edge, sharpness);
            sketch.Triangle(first, first + 1, first + 2);
            sketch.Triangle(first, first + 2, first + 3);
        }
    }
}

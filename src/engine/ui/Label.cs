using System.Numerics;
using System.Runtime.CompilerServices;

namespace Tollaven.Engine;

/// <summary>Shows a text, translated into the player's language.</summary>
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

    /// <summary>Translates the texts of all labels. It returns null if a text stays the same. Set it again for another language.</summary>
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

    /// <summary>For numbers that change in every frame: label.Show($"{coins:N0}") allocates no memory.</summary>
    public void Show(ref DefaultInterpolatedStringHandler text)
    {
        Show(text.Text);
        text.Clear();
    }

    /// <summary>Sets the text. Returns false if it is the same as before.</summary>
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

    /// <summary>Returns the text in the player's language, or null if it stays the same.</summary>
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

    /// <summary>How many letters are visible, for a text that appears letter by letter.</summary>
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

    /// <summary>The length of the translated text, without its marks.</summary>
    public int LetterCount
    {
        get
        {
            UpdateLayout();
            return layout.Length;
        }
    }

    /// <summary>The actual font size. Smaller than the style's if the text had to shrink.</summary>
    public float FontSize
    {
        get
        {
            UpdateLayout();
            return layout.FontSize;
        }
    }

    public int LineCount
    {
        get
        {
            UpdateLayout();
            return layout.Lines;
        }
    }

    /// <summary>True if the text doesn't fit: it ends in "…", breaks inside a word or is wider than the label.</summary>
    public bool IsCut
    {
        get
        {
            UpdateLayout();
            return layout.IsCut || layout.Size.X > Bounds.Width + 1;
        }
    }

    /// <summary>The area of the window that the letters cover, from the first line's capitals to the last line's baseline.</summary>
    public Rect Ink
    {
        get
        {
            UpdateLayout();
            Rect? ink = null;
            foreach (ref readonly var letter in layout.Letters)
                ink = ink?.With(PlaceOf(letter)) ?? PlaceOf(letter);
            return (ink ?? default).Transformed(ToCanvas * (Canvas?.Scaling ?? Matrix3x2.Identity));
        }
    }

    /// <summary>The area of a letter, as high as a capital. Empty if the letter was cut off. Marks don't count in the index.</summary>
    public Rect PlaceOf(int letter)
    {
        UpdateLayout();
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

    void UpdateLayout() => layout.Set(Translated, style, Bounds.Size);

    public override Vector2 Fit(float width)
    {
        // In each frame, parents ask for the size at two widths: the one they would like and the one they get. A row within a row adds
        // a third. So three layouts are kept.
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
        UpdateLayout();
        lock (Fonts.Gate)
        {
            // Draws the outlines of all letters before the letters. Otherwise, an outline would cover the letter next to it.
            if (style.Shadow.A > 0)
                Pass(sketch, pixel, style.Bold + style.Outline, style.Shadow, style.Shadow, style.ShadowOffset, style.ShadowSoftness);
            if (style.Outline > 0)
                Pass(sketch, pixel, style.Bold + style.Outline, style.OutlineColour, style.OutlineColour, default, 0);
            Pass(sketch, pixel, style.Bold, style.Colour, style.Foot ?? style.Colour, default, 0, isFace: true);
        }
    }

    void Pass(Sketch sketch, float pixel, float grow, Colour top, Colour foot, Vector2 offset, float softness, bool isFace = false)
    {
        const float Range = 2f * GlyphSheet.Reach / GlyphSheet.Em; // width of the distance field, as a share of the font size
        foreach (ref readonly var letter in layout.Letters)
        {
            if (letter.Index >= shownLetters)
                continue;
            var cell = Fonts.Sheet.Get(letter.Font, letter.Glyph);
            if (cell.Width == 0)
                continue;
            var scale = letter.Size / GlyphSheet.Em;
            // Most letters don't need the whole distance field. Leaving out its outer part saves drawing time.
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

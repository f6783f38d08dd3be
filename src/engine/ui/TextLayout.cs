using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Topten.RichTextKit;
using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Tollaven.Engine;

/// <summary>Calculates the position of each letter of a text. The result is kept until the text, the style or the space changes.</summary>
sealed class TextLayout
{
    /// <summary>Until PlaceInRoom is called, Baseline is only the number of the line.</summary>
    public readonly record struct Letter(Font Font, ushort Glyph, Vector2 Place, float Size, float Baseline, Colour? Colour, int Index);

    /// <summary>A piece of the text between two marks.</summary>
    readonly record struct Stretch(int From, int Length, bool Bold, float Size, Colour? Colour);

    sealed class Look(Stretch stretch) : Style
    {
        public Stretch Stretch => stretch;
    }

    /// <summary>A text shrinks to this share of its size before it is cut off, because a small word is better than half a word.</summary>
    const float LastShare = 0.5f;

    readonly List<Stretch> stretches = [];
    readonly List<Letter> letters = [];
    readonly List<float> widths = [];
    char[] plain = [], text = [];
    int length = -1, plainLength;
    TextStyle style = null!;
    Vector2 room;

    public ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(letters);
    public Vector2 Size { get; private set; }
    /// <summary>The width that the text could use.</summary>
    public float Width => room.X;
    /// <summary>The font size after shrinking.</summary>
    public float FontSize { get; private set; }
    public int Lines => widths.Count;
    public int Length => plainLength;
    /// <summary>True if the text ends in "…" or a word had to be broken.</summary>
    public bool IsCut { get; private set; }

    /// <summary>Lays out a text. Returns false if nothing has changed since the last call.</summary>
    public bool Set(ReadOnlySpan<char> text, TextStyle style, Vector2 room)
    {
        var sameText = length == text.Length && text.SequenceEqual(this.text.AsSpan(0, length));
        if (sameText && this.room == room && (ReferenceEquals(style, this.style) || style == this.style))
            return false;
        if (!sameText)
        {
            if (this.text.Length < text.Length)
                this.text = new char[Math.Max(text.Length, 16)];
            text.CopyTo(this.text);
            length = text.Length;
        }
        (this.style, this.room) = (style, room);
        lock (Fonts.Gate)
            Arrange();
        return true;
    }

    void Arrange()
    {
        letters.Clear();
        widths.Clear();
        ReadMarks();
        (FontSize, IsCut) = (style.Size, false);
        if (plainLength > 0)
        {
            var most = room.X + style.Size * 0.01f; // rounding errors must not break a text in a label of exactly its measured width
            if (IsCounter())
                SetCounter(most);
            else
                SetShaped(most);
        }
        var width = 0f;
        foreach (var line in widths)
            width = MathF.Max(width, line);
        Size = new(width, Math.Max(1, Lines) * style.LineHeight * FontSize);
        if (room.Y < float.MaxValue)
            PlaceInRoom();
    }

    // marks

    void ReadMarks()
    {
        stretches.Clear();
        if (plain.Length < length)
            plain = new char[text.Length];
        plainLength = 0;
        var now = new Stretch(0, 0, false, 1, null);
        for (var i = 0; i < length; i++)
        {
            if (text[i] == '<' && style.Marks && Array.IndexOf(text, '>', i, length - i) is var end and > 0 &&
                Apply(text.AsSpan(i + 1, end - i - 1), now) is { } next)
            {
                if (plainLength > now.From)
                    stretches.Add(now with { Length = plainLength - now.From });
                now = next with { From = plainLength };
                i = end;
                continue;
            }
            plain[plainLength++] = text[i];
        }
        if (plainLength > now.From)
            stretches.Add(now with { Length = plainLength - now.From });
    }

    /// <summary>Returns the formatting after a mark, or null if it isn't a known mark.</summary>
    static Stretch? Apply(ReadOnlySpan<char> mark, Stretch now)
    {
        var equals = mark.IndexOf('=');
        var value = equals < 0 ? default : mark[(equals + 1)..];
        return (equals < 0 ? mark : mark[..equals]) switch
        {
            "b" => now with { Bold = true },
            "/b" => now with { Bold = false },
            "size" when IsPercent(value, out var size) => now with { Size = size / 100 },
            "/size" => now with { Size = 1 },
            "color" when value.Length is 7 or 9 && value[0] == '#' && uint.TryParse(value[1..], NumberStyles.HexNumber, null, out _) =>
                now with { Colour = value.ToString() },
            "/color" => now with { Colour = null },
            _ => null,
        };
    }

    static bool IsPercent(ReadOnlySpan<char> value, out float number)
    {
        number = 0;
        return value.EndsWith('%') && float.TryParse(value[..^1], CultureInfo.InvariantCulture, out number);
    }

    Font FontOf(in Stretch stretch) => Fonts.Get(stretch.Bold ? style.BoldFont : style.Font);

    // counters, which skip the slow shaping

    bool IsCounter()
    {
        foreach (var stretch in stretches)
        {
            if (!FontOf(stretch).HasOnlyCounterLetters(plain.AsSpan(stretch.From, stretch.Length)))
                return false;
        }
        return true;
    }

    void SetCounter(float most)
    {
        var at = 0f;
        foreach (var stretch in stretches)
        {
            var font = FontOf(stretch);
            var size = style.Size * stretch.Size;
            for (var i = stretch.From; i < stretch.From + stretch.Length; i++)
            {
                var (glyph, wide) = font.Letter(plain[i]);
                var even = style.EvenDigits && char.IsAsciiDigit(plain[i]) ? font.WidestDigit : wide;
                letters.Add(new(font, glyph, new(at + (even - wide) / 2 * size, 0), size, 0, stretch.Colour, i));
                at += (even + style.Spacing) * size;
            }
        }
        var width = at - style.Spacing * style.Size;
        widths.Add(width);
        if (width > most)
            ShrinkTo(MathF.Max(most / width, MathF.Min(1, style.LeastSize / style.Size)));
    }

    void ShrinkTo(float share)
    {
        FontSize *= share;
        widths[0] *= share;
        foreach (ref var letter in CollectionsMarshal.AsSpan(letters))
            letter = letter with { Place = letter.Place * share, Size = letter.Size * share };
    }

    // every other text

    void SetShaped(float most)
    {
        var block = new TextBlock { Alignment = TextAlignment.Left, BaseDirection = IsRightToLeft ? TextDirection.RTL : TextDirection.LTR };
        Fill(block, style.Size);
        var unbroken = block.Lines.Count == 1 ? block.MeasuredWidth / style.Size : float.MaxValue;
        if (block.MeasuredWidth <= most && block.Lines.Count == 1)
        {
            CopyLetters(block);
            return;
        }
        var least = style.LeastSize > 0 ? MathF.Min(style.LeastSize, style.Size) : style.Size;
        if (!style.Wrap && block.Lines.Count == 1)
        {
            var share = most / block.MeasuredWidth;
            if (share * style.Size >= least)
            {
                CopyLetters(block);
                ShrinkTo(share);
                return;
            }
            FontSize = least;
        }
        var last = MathF.Min(least, style.Size * LastShare);
        while (true)
        {
            var find = (int)MathF.Min(1000, (room.Y + FontSize * 0.05f) / (style.LineHeight * FontSize));
            var lines = Math.Max(1, style.Lines > 0 ? Math.Min(style.Lines, find) : find);
            block.Clear();
            block.MaxWidth = most;
            Fill(block, FontSize);
            if (block.Lines.Count <= lines && !BreaksAWord(block))
            {
                EvenOut(block, unbroken * FontSize, most);
                break;
            }
            if (FontSize <= last)
            {
                // MaxLines isn't set earlier, because then RichTextKit would also cut off a text that just fits.
                block.Clear();
                (block.MaxLines, IsCut) = (lines, true);
                Fill(block, FontSize);
                break;
            }
            FontSize = MathF.Max(FontSize > least ? least : last, FontSize * 0.94f);
        }
        CopyLetters(block);
    }

    /// <summary>
    /// Makes the lines about equally long, so that the last one isn't just a single word. Their lengths may differ more if that avoids
    /// line breaks inside a word or a phrase.
    /// </summary>
    void EvenOut(TextBlock block, float unbroken, float most)
    {
        var lines = block.Lines.Count;
        if (lines == 1)
            return;
        var (best, least) = (most, Badness(block) + 1);
        for (var width = unbroken / lines; width < most && least > 0; width *= 1.03f)
        {
            block.MaxWidth = width;
            if (block.Lines.Count == lines && !BreaksAWord(block) && Badness(block) is var badness && badness < least)
                (best, least) = (width, badness);
        }
        block.MaxWidth = best;
    }

    /// <summary>Rises with each line that ends inside a word or a phrase.</summary>
    int Badness(TextBlock block)
    {
        var sum = 0;
        for (var i = 1; i < block.Lines.Count; i++)
        {
            var start = block.Lines[i].Start;
            if (start < plainLength)
                sum += BadnessOfBreak(start);
        }
        return sum;
    }

    /// <summary>
    /// Guesses from the letters around a line break whether it is inside a word or a phrase. Japanese has no spaces between words, but most
    /// of its phrases begin with kanji or katakana and end in hiragana.
    /// </summary>
    int BadnessOfBreak(int start)
    {
        const int InsideAWord = 5, InsideAPhrase = 2, BeforeAParticle = 1;
        static bool IsHiragana(char letter) => letter is >= 'ぁ' and <= 'ん';
        static bool IsKatakana(char letter) => letter is >= 'ァ' and <= 'ー';
        static bool IsKorean(char letter) => letter is >= '가' and <= '힣';
        static bool IsChinese(char letter) => letter is >= '一' and <= '鿿';

        var (last, next) = (plain[start - 1], plain[start]);
        if (last == ' ') // In Chinese, spaces are only around numbers and Latin words, which belong to the phrase.
            return IsChinese(next) || IsChinese(plain[Math.Max(0, start - 2)]) ? InsideAPhrase : 0;
        if (!char.IsLetterOrDigit(last))
            return 0;
        if ((IsKatakana(last) && IsKatakana(next)) || (IsKorean(last) && IsKorean(next)))
            return InsideAWord;
        if (IsHiragana(last) && !IsHiragana(next) && last is not ('お' or 'ご')) // polite prefixes
            return 0;
        return "はがをにでとのもへ".Contains(next) ? BeforeAParticle : InsideAPhrase;
    }

    bool BreaksAWord(TextBlock block)
    {
        const int ShortWord = 5; // characters; in every script, a word this short stays on one line
        if (block.Lines.Count > 1 && plainLength <= ShortWord && plain.AsSpan(0, plainLength).IndexOfAny(' ', '\n') < 0)
            return true;
        const char Ideographs = '\u2E80'; // scripts from here on can break between any two characters
        for (var i = 1; i < block.Lines.Count; i++)
        {
            var start = block.Lines[i].Start;
            if (start < plainLength && plain[start - 1] < Ideographs && plain[start] < Ideographs
                && char.IsLetter(plain[start - 1]) && (char.IsLetter(plain[start]) || plain[start] == '-'))
                return true;
        }
        return false;
    }

    void Fill(TextBlock block, float size)
    {
        foreach (var stretch in stretches)
        {
            var text = plain.AsSpan(stretch.From, stretch.Length);
            var look = LookOf(stretch, IsRightToLeft ? 0 : style.Spacing); // spacing would tear apart the joined letters of Arabic
            // An outline makes the gaps between words narrower, so its width is added to them.
            for (int gap; style.Outline > 0 && (gap = text.IndexOf(' ')) >= 0; text = text[(gap + 1)..])
            {
                if (gap > 0)
                    block.AddText(text[..gap], look);
                block.AddText(" ", LookOf(stretch, style.Spacing + style.Outline));
            }
            if (!text.IsEmpty)
                block.AddText(text, look);
        }
        block.Layout();

        Look LookOf(Stretch stretch, float spacing) => new(stretch)
        {
            FontFamily = stretch.Bold ? style.BoldFont : style.Font,
            FontSize = size * stretch.Size,
            LetterSpacing = size * spacing,
        };
    }

    bool IsRightToLeft
    {
        get
        {
            foreach (var letter in plain.AsSpan(0, plainLength))
            {
                if (letter is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFEFC')
                    return true;
                if (char.IsLetter(letter))
                    return false;
            }
            return false;
        }
    }

    void CopyLetters(TextBlock block)
    {
        for (var i = 0; i < block.Lines.Count; i++)
        {
            var line = block.Lines[i];
            var (from, to) = (float.MaxValue, 0f);
            foreach (var run in line.Runs)
            {
                if (run.RunKind == FontRunKind.TrailingWhitespace)
                    continue;
                from = MathF.Min(from, run.XCoord);
                to = MathF.Max(to, run.XCoord + run.Width);
            }
            widths.Add(MathF.Max(0, to - from));
            foreach (var run in line.Runs)
            {
                if (run.RunKind == FontRunKind.TrailingWhitespace)
                    continue;
                var font = Fonts.Of(run.Typeface);
                var look = (run.Style as Look)?.Stretch;
                for (var j = 0; j < run.Glyphs.Length; j++)
                {
                    var place = run.GlyphPositions[j];
                    letters.Add(new(font, run.Glyphs[j], new(place.X - from, place.Y - line.YCoord - line.BaseLine), run.Style.FontSize,
                        i, look?.Colour, run.Clusters[j]));
                }
            }
        }
    }

    /// <summary>Aligns the lines. Vertically, it centres the capitals, because a centred line box would look too low.</summary>
    void PlaceInRoom()
    {
        var across = style.Across switch { Align.Centre => 0.5f, Align.Start => 0, _ => 1f };
        // Windows are not mirrored for Arabic, so the text stays next to its icon at the left. But its lines are aligned at the right.
        var ragged = style.Across == Align.Start && IsRightToLeft ? 1 : 0;
        var down = style.Down switch { Align.Centre => 0.5f, Align.Start => 0, _ => 1f };
        var high = style.LineHeight * FontSize;
        var capitals = Fonts.Get(style.Font).Capitals * FontSize;
        var first = (room.Y - Lines * high) * down + (high + capitals) / 2;
        foreach (ref var letter in CollectionsMarshal.AsSpan(letters))
        {
            var line = (int)letter.Baseline;
            var shift = new Vector2((room.X - widths[line]) * across + (Size.X - widths[line]) * ragged, first + line * high);
            letter = letter with { Place = letter.Place + shift, Baseline = shift.Y };
        }
    }
}

using System.Text.RegularExpressions;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Turns a written line into the rhythm and melody of a voice, in any language of the game. The same line always sounds the same.
/// </summary>
public sealed partial class MurmurLine
{
    /// <summary>How a phrase ends. A voice's sound file has special last syllables for each ending, in this order.</summary>
    public enum Ending { Comma, Stop, Exclamation, Question }

    /// <summary>
    /// One syllable: when it begins, which of the voice's syllables it is, and by how many semitones its pitch is raised.
    /// </summary>
    public readonly record struct Beat(float At, int Syllable, float Tone, float Volume);

    readonly record struct Written(int Vowel, bool BeginsWord);

    const int Openings = 4; // consonants that a syllable can begin with; a voice's file has each of them with every vowel
    const float Light = 0.135f, Stressed = 0.185f, Last = 0.46f;
    const float CommaBreath = 0.02f, StopBreath = 0.25f;
    const float Slot = 0.5f; // seconds from one syllable to the next in a voice's file
    const float Blend = 0.05f; // seconds in which one syllable fades into the next
    const float Glide = 22; // how quickly the pitch follows the melody; if it jumped, the voice would sound like a machine

    static readonly string[] vowels = ["aàáâãäая", "eèéêëеэ", "iyìíîïıİиы", "oòóôõöœоё", "uùúûüую"];

    readonly List<Beat> beats = [];

    public MurmurLine(string text)
    {
        var chance = new Chance(0, text);
        foreach (Match phrase in Phrase.Matches(Mark.Replace(text, "")))
            Add(SyllablesOf(phrase.Groups["words"].Value), EndingOf(phrase.Groups["end"].Value), chance);
    }

    public IReadOnlyList<Beat> Beats => beats;
    public float Length { get; private set; }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Mark { get; }
    /// <summary>The point in "12.35" doesn't end a phrase.</summary>
    [GeneratedRegex(@"(?<words>.+?)(?<end>[.,:;!?…،؟]+(?=\s|$)|[。、，：！？]+|\n|$)")]
    private static partial Regex Phrase { get; }

    public static Ending? EndingOf(Beat beat) =>
        beat.Syllable / vowels.Length >= Openings ? (Ending)(beat.Syllable / vowels.Length - Openings) : null;

    /// <summary>Joins the syllables of a voice and bends their pitch to the melody.</summary>
    public void Sing(ReadOnlySpan<short> voice, Span<short> line, int rate)
    {
        var sung = beats.Count > 0 ? SpeedOf(beats[0]) : 1;
        foreach (var (i, beat) in beats.Index())
        {
            var syllable = voice.Slice((int)(beat.Syllable * Slot * rate), (int)(Slot * rate));
            var next = i + 1 < beats.Count ? (int)(beats[i + 1].At * rate) : line.Length;
            var speed = sung;
            var goal = SpeedOf(beat);
            var read = 0f;
            for (var at = (int)(beat.At * rate); at < line.Length && read < syllable.Length - 1; at++)
            {
                var volume = beat.Volume * Math.Min(1, 1 - (at - next) / (Blend * rate));
                if (volume <= 0)
                    break;
                var sample = Geometry.Lerp(syllable[(int)read], syllable[(int)read + 1], read % 1);
                line[at] = (short)Math.Clamp(line[at] + sample * volume, short.MinValue, short.MaxValue);
                read += speed += (goal - speed) * Glide / rate;
            }
            sung = goal;
        }
    }

    static float SpeedOf(Beat beat) => MathF.Pow(2, beat.Tone / 12);

    static Ending EndingOf(string marks) => marks.FirstOrDefault() switch
    {
        ',' or ':' or ';' or '،' or '、' or '，' or '：' => Ending.Comma,
        '!' or '！' => Ending.Exclamation,
        '?' or '？' or '؟' => Ending.Question,
        _ => Ending.Stop,
    };

    static List<Written> SyllablesOf(string words)
    {
        List<Written> syllables = [];
        var beginsWord = true;
        var afterVowel = false;
        var letters = 0;
        foreach (var letter in words)
        {
            if (!char.IsLetterOrDigit(letter))
            {
                if (char.IsWhiteSpace(letter) || letter == '\u200B')
                {
                    beginsWord = true;
                    afterVowel = false;
                    letters = 0;
                }
                continue;
            }
            var vowel = Array.FindIndex(vowels, kind => kind.Contains(char.ToLowerInvariant(letter)));
            var counts = letter switch
            {
                >= '\u3040' or >= '0' and <= '9' => true, // in Chinese, Japanese and Korean, each character is a syllable
                >= '\u0600' and < '\u0E80' => letters++ % 2 == 0, // Arabic and Thai write few vowels as letters
                _ => vowel >= 0 && !afterVowel,
            };
            afterVowel = vowel >= 0;
            if (!counts)
                continue;
            syllables.Add(new(vowel >= 0 ? vowel : letter % vowels.Length, beginsWord));
            beginsWord = false;
        }
        return syllables;
    }

    // The pitch falls towards the end of a phrase. Stressed syllables are higher than their neighbours.
    void Add(List<Written> syllables, Ending ending, Chance chance)
    {
        if (syllables.Count == 0)
            return;
        if (beats.Count > 0)
            Length += EndingOf(beats[^1]) == Ending.Comma ? CommaBreath : StopBreath;
        var (opening, sinceStress) = (chance.Whole(0, Openings), 1);
        foreach (var (i, syllable) in syllables.Index())
        {
            var isLast = i == syllables.Count - 1;
            var isStressed = !isLast && sinceStress >= (syllable.BeginsWord ? 1 : 3);
            sinceStress = isStressed ? 0 : sinceStress + 1;
            opening = (opening + chance.Whole(1, Openings)) % Openings;
            var tone = Geometry.Lerp(1.2f, -1.5f, (i + 0.5f) / syllables.Count) + (ending == Ending.Exclamation ? 1 : 0) +
                (isStressed ? chance.Between(1, 2.8f) : chance.Between(-0.6f, 0.5f));
            var row = isLast ? Openings + (int)ending : opening;
            beats.Add(new(Length, row * vowels.Length + syllable.Vowel, tone, isStressed ? 1 : chance.Between(0.68f, 0.85f)));
            Length += isLast ? Last : (isStressed ? Stressed : Light) * chance.Between(0.88f, 1.14f);
        }
    }
}

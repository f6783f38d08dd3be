using Tollaven.Engine;

namespace Tollaven;

/// <summary>A text that appears letter by letter, in the player's language, with short pauses at commas and full stops.</summary>
public sealed class TypedLabel : Label
{
    const float LetterTime = 0.025f, CommaTime = 0.09f, StopTime = 0.13f;

    string spoken = "", language = "";
    float pause;

    public TypedLabel(TextStyle style) : base("", style, "Message") => Add(new EachFrame(Type));

    public bool IsTyping => ShownLetters < spoken.Length;

    /// <summary>Starts to type this line.</summary>
    public void Say(string english)
    {
        Text = english;
        (spoken, language) = (Loc.T(english), Loc.Current);
        ShownLetters = 0;
        pause = 0;
    }

    void Type()
    {
        if (language != Loc.Current)
            Say(Text);
        for (pause -= Clock.Delta; IsTyping && pause <= 0; ShownLetters++)
        {
            pause += spoken[ShownLetters] switch
            {
                '!' or '.' or '?' or '！' or '。' or '？' or '؟' => StopTime,
                ',' or '、' or '，' or '،' => CommaTime,
                _ => LetterTime,
            };
        }
    }
}

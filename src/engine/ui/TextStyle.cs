using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Where a text is in its label. Start is left or top, End is right or bottom.</summary>
public enum Align : byte { Start, Centre, End }

/// <summary>The font, size, colours and layout of a text.</summary>
public sealed record TextStyle(string Font, float Size)
{
    /// <summary>The font for parts of the text that are marked as bold.</summary>
    public string BoldFont { get; init; } = "Rubik_800ExtraBold";
    /// <summary>
    /// A text that is too long shrinks to this size first, and then breaks into lines. With 0, it breaks at once. If it still doesn't fit,
    /// it shrinks to half of Size, and only then ends in "…".
    /// </summary>
    public float LeastSize { get; init; }

    public Colour Colour { get; init; } = Colour.White;
    /// <summary>The colour at the bottom of the letters, for a gradient.</summary>
    public Colour? Foot { get; init; }
    /// <summary>
    /// Makes the letters thicker. Bold, Outline and ShadowSoftness are shares of the size. Together they can be at most 0.18, because
    /// that is how far the rendered letters reach.
    /// </summary>
    public float Bold { get; init; }
    public float Outline { get; init; }
    public Colour OutlineColour { get; init; } = "#211A09D9";
    public Colour Shadow { get; init; } = Colour.Clear;
    public Vector2 ShadowOffset { get; init; } = new(0, 0.06f);
    public float ShadowSoftness { get; init; }

    /// <summary>Extra space between letters, as a share of the size.</summary>
    public float Spacing { get; init; }
    /// <summary>The distance from line to line, as a share of the size.</summary>
    public float LineHeight { get; init; } = 1.2f;
    /// <summary>The horizontal alignment.</summary>
    public Align Across { get; init; } = Align.Centre;
    /// <summary>The vertical alignment.</summary>
    public Align Down { get; init; } = Align.Centre;
    /// <summary>If true, the text breaks into lines before it shrinks. Use it for whole sentences.</summary>
    public bool Wrap { get; init; }
    /// <summary>The most lines. 0 allows as many as fit.</summary>
    public int Lines { get; init; }
    /// <summary>Gives all digits the same width, so that a running clock doesn't shake.</summary>
    public bool EvenDigits { get; init; }
    /// <summary>Marks such as "&lt;b&gt;" or "&lt;size=55%&gt;" format the text. Turn this off for texts that players have typed.</summary>
    public bool Marks { get; init; } = true;

    /// <summary>Returns the size of a text that can be this wide at most.</summary>
    public Vector2 Measure(string text, float width = float.MaxValue)
    {
        measuring ??= new();
        measuring.Set(text, this, new(width, float.MaxValue));
        return measuring.Size;
    }

    [ThreadStatic] static TextLayout? measuring;
}

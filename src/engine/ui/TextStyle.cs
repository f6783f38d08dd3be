using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Where a text stands in its room: left or top, in the middle, right or at the foot.</summary>
public enum Align : byte { Start, Centre, End }

/// <summary>How a text looks, in every script.</summary>
public sealed record TextStyle(string Font, float Size)
{
    /// <summary>The file beside the program for what is marked bold.</summary>
    public string BoldFont { get; init; } = "Rubik_800ExtraBold";
    /// <summary>
    /// A text that finds no room shrinks this far and then breaks into lines; 0 breaks at once. Only at half its size it ends in "…".
    /// </summary>
    public float LeastSize { get; init; }

    public Colour Colour { get; init; } = Colour.White;
    /// <summary>At the foot of the letters, when they run from one colour to another.</summary>
    public Colour? Foot { get; init; }
    /// <summary>Grows the letters: all these widths are shares of the size, and at most 0.18 together.</summary>
    public float Bold { get; init; }
    public float Outline { get; init; }
    public Colour OutlineColour { get; init; } = "#211A09D9";
    public Colour Shadow { get; init; } = Colour.Clear;
    public Vector2 ShadowOffset { get; init; } = new(0, 0.06f);
    public float ShadowSoftness { get; init; }

    /// <summary>Between letters, as a share of the size.</summary>
    public float Spacing { get; init; }
    /// <summary>From line to line, as a share of the size.</summary>
    public float LineHeight { get; init; } = 1.2f;
    public Align Across { get; init; } = Align.Centre;
    public Align Down { get; init; } = Align.Centre;
    /// <summary>For sentences: breaks into lines before it shrinks.</summary>
    public bool Wrap { get; init; }
    /// <summary>The most lines; 0 is as many as find room.</summary>
    public int Lines { get; init; }
    /// <summary>All digits as wide as the widest, so that a clock does not tremble.</summary>
    public bool EvenDigits { get; init; }
    /// <summary>Marks such as "&lt;b&gt;" or "&lt;size=55%&gt;" are obeyed, not shown. Off for what players typed.</summary>
    public bool Marks { get; init; } = true;

    /// <summary>How large a text would be, when it may be so wide.</summary>
    public Vector2 Measure(string text, float width = float.MaxValue)
    {
        measuring ??= new();
        measuring.Set(text, this, new(width, float.MaxValue));
        return measuring.Size;
    }

    [ThreadStatic] static TextLayout? measuring;
}

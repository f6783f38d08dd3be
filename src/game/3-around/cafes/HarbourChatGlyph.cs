using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The speech bubble above a guest, with a symbol for what they say.</summary>
public sealed class HarbourChatGlyph : Canvas
{
    public enum Symbol { Dots, Smile, Heart, Note }

    const float Side = 76, Inset = 16; // size and margin of the square in which the symbol is drawn
    const float PopTime = 0.22f; // seconds in which the bubble grows, and later shrinks

    static readonly Colour ink = "#233A5E", red = "#F2604A", teal = "#147A85", gold = "#E4922A";

    readonly Shape face;
    double saidAt, sayUntil;

    public HarbourChatGlyph() : base("Bubble")
    {
        UnitsPerMetre = 260;
        Size = new(108, 124);
        Active = false;
        face = Add(new Shape(Paint));
        Add(new EachFrame(Float));
    }

    public Symbol Shown { get; private set; }

    public void Say(Symbol symbol, float seconds)
    {
        Shown = symbol;
        saidAt = Clock.Now;
        sayUntil = Clock.Now + seconds;
        Scale = new(0.01f);
        Active = true;
        face.Redraw();
    }

    public void Hush() => Active = false;

    void Float()
    {
        var share = (float)Math.Min(Clock.Now - saidAt, sayUntil - Clock.Now) / PopTime;
        Scale = new(MathF.Max(Ease.BackOut.At(Math.Clamp(share, 0, 1)), 0.01f));
        WorldRotation = App.Look.Camera.Turn * Geometry.Turn(180);
        if (Clock.Now >= sayUntil)
            Hush();
    }

    void Paint(Pen pen, Vector2 size)
    {
        Bubble(pen, size, 0, ink);
        Bubble(pen, size, 4, "#FFFAF0");
        switch (Shown)
        {
            case Symbol.Dots:
                for (var i = 0; i < 3; i++)
                    Disc(pen, 0.2f + 0.3f * i, 0.5f, 0.1f, ink);
                break;
            case Symbol.Smile:
                pen.Ring(At(0.5f, 0.5f), 0.42f * Side, 0.07f * Side, gold, gold);
                Disc(pen, 0.36f, 0.6f, 0.065f, ink);
                Disc(pen, 0.64f, 0.6f, 0.065f, ink);
                pen.Arc(At(0.5f, 0.5f), 0.24f * Side, 0.07f * Side, 110, 250, ink, ink);
                break;
            case Symbol.Heart:
                Disc(pen, 0.33f, 0.62f, 0.2f, red);
                Disc(pen, 0.67f, 0.62f, 0.2f, red);
                pen.Form([At(0.17f, 0.5f), At(0.5f, 0.64f), At(0.83f, 0.5f), At(0.5f, 0.12f)], red, red);
                break;
            default:
                Disc(pen, 0.36f, 0.26f, 0.14f, teal);
                pen.Line([At(0.47f, 0.26f), At(0.47f, 0.86f), At(0.74f, 0.7f)], 0.08f * Side, teal);
                break;
        }
    }

    static void Bubble(Pen pen, Vector2 size, float inset, Colour colour)
    {
        var (middle, tail) = (size.X / 2, 18 - inset);
        pen.Box(new(inset, inset, size.X - 2 * inset, size.X - 2 * inset), 44 - inset, colour);
        pen.Form([new(middle - tail, size.X - 10), new(middle + tail, size.X - 10), new(middle, size.Y - 1.8f * inset)], colour, colour);
    }

    static void Disc(Pen pen, float x, float y, float radius, Colour colour) => pen.Disc(At(x, y), radius * Side, colour, colour);

    /// <summary>Converts a point of the symbol's square to the canvas. (0, 0) is its bottom left corner, (1, 1) the top right.</summary>
    static Vector2 At(float x, float y) => new(Inset + x * Side, Inset + (1 - y) * Side);
}

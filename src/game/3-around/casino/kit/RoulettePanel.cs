using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The background of the casino's panels and buttons, with a border and a shadow.</summary>
public class RoulettePanel(Colour colour, string name = "") : Shape(name: name)
{
    static readonly Colour black = new(0, 0, 0), shadow = new(0.005f, 0.02f, 0.02f, 0.22f);

    public Colour Colour { get; set => Change(ref field, value); } = colour;
    public Colour Border { get; set => Change(ref field, value); } = new(0.93f, 0.63f, 0.2f);
    public float Radius { get; set => Change(ref field, value); } = 14;
    public float BorderWidth { get; set => Change(ref field, value); } = 1.5f;
    /// <summary>Adds a pale rim inside the border and shades the panel from top to bottom. Otherwise it is flat.</summary>
    public bool SoftStyle { get; init; }
    /// <summary>For buttons: adds a gloss at the top and a dark edge at the bottom. Only works with <see cref="SoftStyle"/>.</summary>
    public bool Glossy { get; init; }
    /// <summary>
    /// For a button that shows a chip with its value below. The panel then only draws a disc behind the chip, in the border's colour.
    /// </summary>
    public bool HasChipArtwork { get; init; }

    void Change<T>(ref T kept, T value) where T : IEquatable<T>
    {
        if (kept.Equals(value))
            return;
        kept = value;
        Redraw();
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        if (HasChipArtwork)
        {
            var (middle, reach) = (new Vector2(size.X / 2, size.Y * 0.39f), MathF.Min(0.88f * size.X, 0.78f * size.Y) / 2);
            var rim = Border * new Colour(0.78f, 0.62f, 0.4f);
            pen.Disc(middle, reach + BorderWidth, rim, rim);
            pen.Disc(middle, reach, Border, Border);
            return;
        }
        var whole = new Rect(0, 0, size.X, size.Y);
        var (face, radius) = (whole.Grown(-BorderWidth), MathF.Max(1, Radius - BorderWidth));
        // An opaque face covers everything below it except the edges. So only the edges are drawn there, because these panels fill
        // a third of the screen.
        var band = Colour.A < 1 ? 0 : BorderWidth + 8;
        pen.Box(whole with { Y = 4 }, Radius, shadow, shadow, band);
        Shaded(pen, whole, Radius, Border, SoftStyle ? 0.18f : 0, band);
        if (!SoftStyle)
        {
            pen.Box(face, radius, Colour);
            return;
        }
        Shaded(pen, face, radius, Colour.Mix(Colour.White, 0.3f), 0, band);
        (face, radius) = (face.Inside(new(2, 2, 2, 3)), MathF.Max(1, radius - 2));
        if (!Glossy)
        {
            Shaded(pen, face, radius, Colour, 0.14f, 0);
            return;
        }
        Shaded(pen, face, radius, Colour.Mix(black with { A = Colour.A }, 0.32f), 0, band);
        Shaded(pen, face with { Height = face.Height - 4 }, radius, Colour, 0.14f, 0);
        var gloss = new Rect(face.X + 6, face.Y + 3, face.Width - 12, face.Height * 0.36f);
        pen.Box(gloss, radius - 4, Colour.White.Fade(0.42f), Colour.White.Fade(0.02f));
    }

    static void Shaded(Pen pen, Rect place, float radius, Colour tint, float shading, float band) =>
        pen.Box(place, radius, tint.Mix(Colour.White with { A = tint.A }, shading), tint.Mix(black with { A = tint.A }, shading), band);
}

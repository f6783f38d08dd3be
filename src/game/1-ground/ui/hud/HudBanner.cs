/*
 * Paints the ribbon from back to front: a soft shadow, a dark copy shifted down by 3, the fold at
 * the right edge, two nested cream faces and a thin highlight. Later shapes cover earlier ones, so
 * the order matters.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The slanted ribbon behind a block of the HUD.</summary>
sealed class HudBanner : Shape
{
    protected override void Draw(Pen pen, Vector2 size)
    {
        pen.Shadow(new(8, 7, size.X - 16, size.Y - 6), 12, 8, "#06243A40");
        Ribbon(default, size, "#182B316B", "#182B316B", 3);
        // The notch is a fold, which shows the back of the ribbon.
        pen.Form([new(size.X, 7), new(size.X - 9, size.Y * 0.27f), new(size.X + 2.1f, size.Y * 0.33f)], "#804E1E", "#BA8448");
        Ribbon(default, size, "#FFF9ED", "#D4B189");
        Ribbon(new(2), size - new Vector2(4), "#FFF8E9", "#F2D6B4");
        pen.Box(new(17, 5, size.X - 27, 1.2f), 0.6f, "#FFFFFFCC", "#FFFFFF59");

        // The notch follows the height: at 58 high, the right edge steps in by 7 at about 15.7,
        // then out to 2.1 beyond the box at about 19.1.
        void Ribbon(Vector2 at, Vector2 of, Colour top, Colour foot, float down = 0)
        {
            var (x, y, right, bottom) = (at.X, at.Y + down, at.X + of.X, at.Y + of.Y + down);
            pen.Form([
                new(x + 13, y), new(right - 7, y), new(right, y + 7), new(right - 7, y + of.Y * 0.27f), new(right + 2.1f, y + of.Y * 0.33f),
                new(right - 13, bottom - 7), new(right - 20, bottom), new(x + 7, bottom), new(x, bottom - 7),
                new(x + 13, y + 7)], top, foot);
        }
    }
}

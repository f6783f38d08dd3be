using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Darkens the screen except for a rectangle with soft edges.</summary>
public sealed class StationOnboardingFocusGraphic() : Shape(null, "Shade")
{
    const float Feather = 20;
    static readonly Colour shade = "#101C4E8F", clear = shade.Fade(0);

    Rect focus;

    public void SetFocus(Rect hole)
    {
        if (focus == hole)
            return;
        focus = hole;
        Redraw();
    }

    // Draws a grid of 6 × 6 points. Only the four in the middle are clear, so the shade fades in around them.
    protected override void Draw(Pen pen, Vector2 size)
    {
        var all = new Rect(0, 0, size.X, size.Y);
        var hole = focus.Common(all);
        var rim = hole.Grown(Feather).Common(all);
        var inside = hole.Width > 0 && hole.Height > 0 ? clear : shade;
        ReadOnlySpan<float> across = [0, rim.X, hole.X, hole.Right, rim.Right, size.X];
        ReadOnlySpan<float> down = [0, rim.Y, hole.Y, hole.Bottom, rim.Bottom, size.Y];
        for (var x = 0; x < 5; x++)
        {
            for (var y = 0; y < 5; y++)
            {
                var (first, last) = (new Vector2(across[x], down[y]), new Vector2(across[x + 1], down[y + 1]));
                pen.Triangle(first, At(x, y), new(last.X, first.Y), At(x + 1, y), last, At(x + 1, y + 1));
                pen.Triangle(first, At(x, y), last, At(x + 1, y + 1), new(first.X, last.Y), At(x, y + 1));
            }
        }

        Colour At(int x, int y) => x is 2 or 3 && y is 2 or 3 ? inside : shade;
    }
}

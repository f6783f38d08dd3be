using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Finds the place where the helper's card covers least of what the player needs. All sizes are in the canvas's units.</summary>
sealed class HelperRoom
{
    const float GapAboveAndBelow = 34; // for the hat above the card, and the voice button below
    const float GapToButtons = 14; // for the voice button
    const float CornerDepth = 140; // a card that is at most this far from the edge still counts as being in its corner

    readonly List<Rect> taken = [];

    /// <summary>X position of a card in the right corner, next to the HUD's large buttons, according to the last search.</summary>
    public float Right { get; private set; }

    /// <summary>
    /// Returns the place where the card covers least: a corner, or else right above or below one of the things to keep visible.
    /// </summary>
    /// <param name="top">Usual height of the card.</param>
    public Vector2 Find(Element card, Vector2 size, float margin, float top, bool preferLeft, List<Rect> inSight)
    {
        var screen = (Canvas)card.Parent!;
        var (left, right) = (margin, screen.Bounds.Width - margin - size.X);
        var leastRight = right - CornerDepth;
        taken.Clear();
        The.Hud.AddKeptClear(taken, except: card);
        var toUnits = Matrix3x2.CreateScale(1 / screen.PixelsPerUnit);
        for (var i = 0; i < taken.Count; i++)
        {
            var area = taken[i] = taken[i].Transformed(toUnits);
            // If the HUD's large buttons reach up to the right corner, the card goes next to them.
            var beside = area.X - GapToButtons - margin - size.X;
            if (beside > leastRight && area.Y < top + size.Y + GapAboveAndBelow && area.Bottom > top)
                right = MathF.Min(right, beside);
        }
        taken.AddRange(inSight);
        Right = right;

        var best = new Vector2(preferLeft ? left : right, top);
        var (covered, moved) = (Covered(best, size), 0f);
        foreach (var x in (ReadOnlySpan<float>)[best.X, left, right])
        {
            Try(new(x, top));
            foreach (var area in taken)
            {
                Try(new(x, area.Y - size.Y - GapAboveAndBelow));
                Try(new(x, area.Bottom + GapAboveAndBelow));
            }
        }
        return best;

        void Try(Vector2 place)
        {
            place.Y = Math.Clamp(place.Y, GapAboveAndBelow, MathF.Max(GapAboveAndBelow, screen.Bounds.Height - size.Y - GapAboveAndBelow));
            var (hides, moves) = (Covered(place, size), MathF.Abs(place.Y - top));
            if (hides + 1 < covered || hides < covered + 1 && moves + 1 < moved)
                (best, covered, moved) = (place, hides, moves);
        }
    }

    /// <summary>Returns the area that a card of this size would cover here, according to the last search.</summary>
    public float Covered(Vector2 place, Vector2 size)
    {
        var (card, area) = (new Rect(place.X, place.Y, size.X, size.Y), 0f);
        foreach (var thing in taken)
        {
            var common = card.Common(thing);
            area += common.Width * common.Height;
        }
        return area;
    }
}

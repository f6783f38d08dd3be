using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Finds the height at which a toast covers the least of what the player is reading. All values are in units of the HUD.</summary>
sealed class ToastRoom
{
    public const float Usual = 118;
    const float BelowHelper = 304, Rim = 12;
    const float Slack = 250; // of covered area, so that the toast doesn't move because of a single letter

    readonly List<Rect> taken = [];

    /// <summary>Returns the upper edge for a toast of this size. "now" is its current upper edge.</summary>
    public float TopFor(Vector2 size, float now, Canvas screen)
    {
        var (room, window) = (screen.Bounds.Size, OnboardingModalScope.Top?.Node);
        taken.Clear();
        The.Hud.AddKeptClear(taken);
        if (window != null)
            TakeWords(window);

        // The upper and lower edge of the screen belong to the HUD, unless a window covers it.
        ReadOnlySpan<float> tops = window == null ? [Usual, BelowHelper] : [Usual, Rim, room.Y - size.Y - Rim, BelowHelper];
        var best = tops.Contains(now) ? now : Usual;
        foreach (var top in tops)
        {
            if (Covered(top) + Slack < Covered(best))
                best = top;
        }
        return best;

        float Covered(float top)
        {
            var pixels = screen.PixelsPerUnit;
            var toast = new Rect((room.X - size.X) / 2, top, size.X, size.Y).Transformed(Matrix3x2.CreateScale(pixels));
            var area = 0f;
            foreach (var other in taken)
                area += other.Overlaps(toast) && other.Common(toast) is var both ? both.Width * both.Height : 0;
            return area / (pixels * pixels);
        }
    }

    void TakeWords(Node branch)
    {
        if (branch is Element { IsVisible: false })
            return;
        if (branch is TitlePlate or StationButton)
            taken.Add(((Element)branch).OnScreen);
        else if (branch is Label label)
            taken.Add(label.Ink);
        for (var i = 0; i < branch.Children.Count; i++)
            TakeWords(branch.Children[i]);
    }
}

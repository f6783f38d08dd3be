using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Animations of the size and opacity of elements, for the casino's screens. A new animation replaces a running one of the same kind.
/// </summary>
public static class CasinoMotion
{
    public static Tween ZoomFrom(this Element element, float from, float to, double seconds, Ease ease)
    {
        element.Zoom = from;
        return element.Tween("scale", seconds, share => element.Zoom = Geometry.Lerp(from, to, share)).Ease(ease);
    }

    public static Tween FadeFrom(this Element element, float from, float to, double seconds, Ease ease = Ease.QuadOut)
    {
        element.Opacity = from;
        return element.Tween("opacity", seconds, share => element.Opacity = Geometry.Lerp(from, to, share)).Ease(ease);
    }

    /// <summary>Grows or shrinks the element for a moment.</summary>
    /// <param name="there">Seconds until it reaches its peak.</param>
    /// <param name="back">Seconds from the peak back to its normal size.</param>
    public static void Pop(this Element element, float peak, double there, double back, Ease easeBack = Ease.SineOut) =>
        element.ZoomFrom(1, peak, there, Ease.CubicOut).Then(() => element.ZoomFrom(peak, 1, back, easeBack));

    /// <summary>Fades the element in to its peak, then out again until only <paramref name="rest"/> is left.</summary>
    public static void Flare(this Element element, float peak, double there, float rest, double back) =>
        element.FadeFrom(element.Opacity, peak, there).Then(() => element.FadeFrom(peak, rest, back));

    /// <summary>Stops both animations at once and returns to the normal size.</summary>
    public static void Rest(this Element element, float opacity = 1)
    {
        element.ZoomFrom(1, 1, 0, Ease.Linear);
        element.FadeFrom(opacity, opacity, 0);
    }
}

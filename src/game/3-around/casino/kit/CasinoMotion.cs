using Tollaven.Engine;

namespace Tollaven;

/// <summary>The few ways in which things on the casino's screens move. A new motion takes the place of the last of its kind.</summary>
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

    /// <summary>Swells or shrinks, and comes back.</summary>
    public static void Pop(this Element element, float peak, double there, double back, Ease easeBack = Ease.SineOut) =>
        element.ZoomFrom(1, peak, there, Ease.CubicOut).Then(() => element.ZoomFrom(peak, 1, back, easeBack));

    /// <summary>Lights up, and dims again.</summary>
    public static void Flare(this Element element, float peak, double there, float rest, double back) =>
        element.FadeFrom(element.Opacity, peak, there).Then(() => element.FadeFrom(peak, rest, back));

    /// <summary>Ends zooming and fading at once.</summary>
    public static void Rest(this Element element, float opacity = 1)
    {
        element.ZoomFrom(1, 1, 0, Ease.Linear);
        element.FadeFrom(opacity, opacity, 0);
    }
}

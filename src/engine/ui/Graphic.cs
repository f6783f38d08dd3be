using System.Numerics;

namespace Tollaven.Engine;

/// <summary>An element that draws something.</summary>
public abstract class Graphic(string name = "") : Element(name)
{
    internal enum Kind : byte { Colour, Picture, Letters }

    internal readonly Sketch sketch = new();
    bool stale = true;
    Vector2 size;
    float pixel;
    (int Place, Matrix3x2 ToCanvas, Colour Tint, Opening? Opening, int OpeningVersion) drawn;

    internal virtual Kind Draws => Kind.Colour;
    internal virtual Picture? Source => null;

    /// <summary>Call this when the element has to look different. Moving, fading and tinting don't need it.</summary>
    protected void Redraw() => stale = true;

    /// <summary>Adds the element's triangles.</summary>
    /// <param name="pixel">The width of a window pixel, in units of the element.</param>
    private protected abstract void Draw(Sketch sketch, float pixel);

    private protected virtual bool LooksDifferent() => false;

    /// <summary>Draws the element again if necessary. True if it looks different or has another place in the drawing order.</summary>
    internal bool Refresh(float pixelsPerUnit, int place)
    {
        // The scale decides how wide the smooth edges are. Small changes, as in a window that pops up, aren't worth a new drawing.
        var scale = pixelsPerUnit * MathF.Sqrt(MathF.Abs(ToCanvas.GetDeterminant()));
        var nowPixel = 1 / MathF.Max(scale, 1e-3f);
        var redrawn = LooksDifferent() | stale || size != Bounds.Size || nowPixel > pixel * 1.15f || nowPixel < pixel * 0.87f;
        if (redrawn)
        {
            stale = false;
            size = Bounds.Size;
            pixel = nowPixel;
            sketch.Clear();
            Draw(sketch, pixel);
            sketch.Measure();
        }
        var now = (place, ToCanvas, shownTint, opening, opening?.Version ?? 0);
        if (!redrawn && now == drawn)
            return false;
        drawn = now;
        return true;
    }
}

using System.Numerics;

namespace Tollaven.Engine;

/// <summary>An element that shows something.</summary>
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

    /// <summary>Has to be called when it will look different. Moving, fading and tinting need no new drawing.</summary>
    protected void Redraw() => stale = true;

    /// <summary>Puts the triangles together. A pixel of the window is so many units wide.</summary>
    private protected abstract void Draw(Sketch sketch, float pixel);

    private protected virtual bool LooksDifferent() => false;

    /// <summary>Brings the drawing up to date. True when it differs from what was last drawn at this place in the order.</summary>
    internal bool Refresh(float pixelsPerUnit, int place)
    {
        // A window that grows on opening keeps its edges; only a lasting change of scale is worth a new drawing.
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

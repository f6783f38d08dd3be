/*
 * Paints the glass in three layers from back to front: a faint shadow, the fill, then the rim on
 * the fill's edge.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The dark, see-through background of the story's cards. Its rim is brighter at the top.</summary>
public sealed class CasinoDialogueGlass : Shape
{
    const float RimWidth = 1.5f;
    static readonly Colour rim = new(1, 0.94f, 0.78f, 0.46f), top = new(0.24f, 0.255f, 0.23f, 0.76f), shadow = new(0, 0, 0, 0.1f);

    readonly float radius;

    public CasinoDialogueGlass(float radius) : base(name: "Glass")
    {
        this.radius = radius;
        Floats = true;
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        var whole = new Rect(0, 0, size.X, size.Y);
        // Reaches 3 beyond the left and right edges and 6 below, but not above. The radius grows
        // by the same 3.
        pen.Box(new(-3, 0, size.X + 6, size.Y + 6), radius + 3, shadow);
        pen.Box(whole, radius, top, CasinoIntroStyle.Glass);
        pen.Box(whole, radius, rim, rim.Fade(0.4f), RimWidth);
    }
}

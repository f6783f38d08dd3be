/*
 * Draws one open stroke through three points around the centre, sized by the shorter side.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A "›" on a button that leads to more.</summary>
public sealed class Chevron(Colour colour) : Shape(name: "Chevron")
{
    protected override void Draw(Pen pen, Vector2 size)
    {
        // In a box of 20 by 30, reach is 7.6.
        var (middle, reach) = (size / 2, 0.38f * MathF.Min(size.X, size.Y));
        pen.Line([middle + new Vector2(-reach / 2, -reach), middle + new Vector2(reach / 2, 0), middle + new Vector2(-reach / 2, reach)],
            0.55f * reach, colour);
    }
}

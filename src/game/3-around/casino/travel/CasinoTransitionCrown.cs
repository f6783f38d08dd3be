using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The golden crown of the casino's sign, with its shadow and its highlight.</summary>
public sealed class CasinoTransitionCrown() : Shape(name: "Golden crown")
{
    /// <summary>As shares of the element's size, measured from its middle.</summary>
    static readonly Vector2[] Outline =
    [
        new(-0.57f, -0.29f), new(-0.25f, -0.05f), new(0, -0.48f), new(0.25f, -0.05f), new(0.57f, -0.29f),
        new(0.46f, 0.35f), new(-0.46f, 0.35f),
    ];

    static readonly (float Size, float Down, Colour Colour)[] layers =
        [(1, 5, new(0.64f, 0.37f, 0.08f)), (1, 0, new(1, 0.69f, 0.22f)), (0.84f, -3, new(1, 0.85f, 0.42f))];

    protected override void Draw(Pen pen, Vector2 size)
    {
        foreach (var (share, down, colour) in layers)
        {
            var centre = size / 2 + new Vector2(0, down);
            // Pen.Form needs shapes whose corners can all be reached straight from the centre. So the crown consists of three of them.
            var corners = Array.ConvertAll(Outline, point => centre + point * size * share);
            pen.Form([corners[0], corners[1], corners[5], corners[6]], colour, colour);
            pen.Form([corners[3], corners[4], corners[5], corners[6]], colour, colour);
            pen.Form([corners[1], corners[2], corners[3], corners[5], corners[6]], colour, colour);
        }
    }
}

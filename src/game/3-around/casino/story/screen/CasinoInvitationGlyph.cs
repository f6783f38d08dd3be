/*
 * Draws flat shapes from back to front, each partly covering the earlier ones: border, paper, top
 * flap, lower fold, seal. Corners are fractions of the size, with y pointing down, so the picture
 * stretches with its element.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>An envelope with a seal of red wax.</summary>
public sealed class CasinoInvitationGlyph() : Shape(name: "Invitation envelope")
{
    static readonly Colour back = new(0.72f, 0.46f, 0.16f), paper = new(1, 0.88f, 0.59f), flap = new(1, 0.97f, 0.83f),
        fold = new(1, 0.925f, 0.71f), wax = new(0.68f, 0.13f, 0.18f);

    protected override void Draw(Pen pen, Vector2 size)
    {
        pen.Form([At(0, 0.14f), At(1, 0.14f), At(1, 0.95f), At(0, 0.95f)], back, back);
        pen.Form([At(0.045f, 0.18f), At(0.955f, 0.18f), At(0.955f, 0.9f), At(0.045f, 0.9f)], paper, paper);
        pen.Form([At(0.04f, 0.2f), At(0.96f, 0.2f), At(0.5f, 0.64f)], flap, flap);
        pen.Form([At(0.045f, 0.89f), At(0.5f, 0.48f), At(0.955f, 0.89f)], fold, fold);
        // Uses the shorter side to keep the seal round: at 60 by 54 its radius is 7.83.
        pen.Disc(At(0.5f, 0.6f), 0.145f * MathF.Min(size.X, size.Y), wax, wax);

        Vector2 At(float x, float y) => size * new Vector2(x, y);
    }
}

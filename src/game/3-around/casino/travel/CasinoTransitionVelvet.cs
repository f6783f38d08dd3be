using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A red curtain in twelve folds.</summary>
public sealed class CasinoTransitionVelvet() : Shape(name: "Velvet curtain")
{
    const int Folds = 12;

    static readonly Colour dark = new(0.38f, 0.055f, 0.1f), light = new(0.72f, 0.16f, 0.22f);

    protected override void Draw(Pen pen, Vector2 size)
    {
        for (var i = 0; i < Folds; i++)
        {
            var (left, right) = (size.X * i / Folds, size.X * (i + 1) / Folds);
            pen.Triangle(new(left, size.Y), dark, new(left, 0), light, new(right, 0), dark);
            pen.Triangle(new(left, size.Y), dark, new(right, 0), dark, new(right, size.Y), light);
        }
    }
}

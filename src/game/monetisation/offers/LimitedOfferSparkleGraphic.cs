using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A white star of four points, for whoever makes it twinkle. Its offset is where its middle is.</summary>
public sealed class LimitedOfferSparkleGraphic : Shape
{
    const float Waist = 0.32f;

    public LimitedOfferSparkleGraphic(float size) : base(name: "Sparkle") => (Size, Pivot) = (new(size), new(0.5f));

    protected override void Draw(Pen pen, Vector2 size) => Glint.DrawStar(pen, size, Waist, Colour.White, Colour.White);
}

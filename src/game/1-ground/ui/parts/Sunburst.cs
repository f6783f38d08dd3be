using Tollaven.Engine;

namespace Tollaven;

/// <summary>A coloured background with rays, for something that is presented. It clips its children at its edge.</summary>
public sealed class Sunburst : Element
{
    public Sunburst(Colour top, Colour foot, float radius, float rayStrength = 0.3f) : base("Well")
    {
        Clips = true;
        ClipRadius = radius;
        Add(new Panel(new(radius, new Coat(0, top, foot))));
        Add(new Rays(14, Colour.White.Fade(rayStrength), overCorners: true));
    }
}

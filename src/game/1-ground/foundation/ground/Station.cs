using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the code that builds the station works with: the scene to fill, the site plan and the two registries.</summary>
public sealed record Station(Scene Scene, SimulationGameComponents Game, SimulationSceneComponents Parts)
{
    public SitePlan Plan => Parts.plan;
}

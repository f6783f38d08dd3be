using Tollaven.Engine;

namespace Tollaven;

/// <summary>Passed to all code that builds a part of the station: the scene to fill, the site plan and the two registries.</summary>
public sealed record Station(Scene Scene, SimulationGameComponents Game, SimulationSceneComponents Parts)
{
    public SitePlan Plan => Parts.plan;
}

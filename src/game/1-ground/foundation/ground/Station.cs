using Tollaven.Engine;

namespace Tollaven;

/// <summary>Everything that the code which builds the station needs: the scene to fill, the site plan and the two registries.</summary>
public sealed record Station(Scene Scene, SimulationGameComponents Game, SimulationSceneComponents Parts)
{
    public SitePlan Plan => Parts.plan;
}

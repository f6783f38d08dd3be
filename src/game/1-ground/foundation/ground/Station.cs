using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the builders of the station work with: the scene to fill, the plan of where things stand, and who is who.</summary>
public sealed record Station(Scene Scene, SitePlan Plan, SimulationGameComponents Game, SimulationSceneComponents Parts);

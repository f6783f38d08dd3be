namespace Tollaven;

/// <summary>The player, their controls, and the dirt that they can scrub off.</summary>
static class StationPlayer
{
    const int DirtSpots = 8;

    public static void Build(Station station)
    {
        var parts = station.Parts;
        station.Scene.Add(SimulationPlayer.Make(station.Plan.Spot("player-start"), parts));
        parts.place.Enter(parts.playerComponents.player);
        parts.playerComponents.lookZone = SimulationRotation.Make(station.Scene, parts.playerComponents);
        SimulationMovement.Make(station.Scene, parts.playerComponents.controller);

        var brush = station.Scene.Add(CleaningBrush.Make()).Get<CleaningBrush>()!;
        for (var i = 1; i <= DirtSpots; i++)
            station.Scene.Add(Dirt.Make(station.Plan.Spot($"dirt-{i}"), i, brush));
    }
}

namespace Tollaven;

/// <summary>Where the player comes into the world.</summary>
static class StationPlayer
{
    public static void Build(Station station)
    {
        var start = station.Plan.Spot("player-start");
        station.Scene.Add(SimulationPlayer.Make(start, station.Parts));
        station.Parts.playerComponents.lookZone = SimulationRotation.Make(station.Scene, station.Parts.playerComponents);
    }
}

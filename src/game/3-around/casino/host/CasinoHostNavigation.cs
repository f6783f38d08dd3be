using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the casino's owner can walk: wherever the player is, and wherever the staff there may.</summary>
public static class CasinoHostNavigation
{
    public static WalkMap Map => Place.Current!.Map;
    public static Gait Gait => IsInTown ? StationGround.Staff : CasinoPatronView.Gait;

    public static bool IsInTown => Place.Current == The.Station.place;
}

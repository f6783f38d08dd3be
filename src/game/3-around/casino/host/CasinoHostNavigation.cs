using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The walk map and the gait of the casino's owner. He walks in the place where the player is. In town, he can go wherever the staff can.
/// </summary>
public static class CasinoHostNavigation
{
    public static WalkMap Map => Place.Current!.Map;
    public static Gait Gait => IsInTown ? StationGround.Staff : CasinoPatronView.Gait;

    public static bool IsInTown => Place.Current == The.Station.place;
}

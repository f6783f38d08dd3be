using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The bay of one pump, charger or self-checkout. The machine is already in its bay, and appears when the player places one there.
/// </summary>
/// <param name="stationSave">
/// A component of the machine. The bay must not be below the machine's node, or it would be inactive together with it.
/// </param>
public sealed class StationPlacementArea(PlacementArea.AreaTypes areaType, Box space, StationSave stationSave,
    string placementStationUniqueID) : PlacementArea(areaType, space)
{
    const float snappingDistance = 10;
    const float SeenFrom = 30;
    const float Margin = 0.6f;

    readonly string placedKey = placementStationUniqueID + "_placed";

    public Node Machine => stationSave.Node;
    public bool Placed => stationSave.IsOpen || App.Store.Get(placedKey, 0) == 1;

    public override int Slots => 1;
    public override int FreeSlots => Placed ? 0 : 1;

    public override List<Spot> FreeSpots(Furniture piece) => Placed ? [] : [new(Machine.WorldPosition, Machine.WorldRotation.Yaw())];

    // Looking at the bay is enough, because it is small and has only one spot.
    public override bool IsTouched(Vector3 holdPoint, Ray gaze) =>
        !Placed && space.Grown(Margin) is var near && (near.Contains(holdPoint) || near.Entry(gaze) < SeenFrom);

    public override string? Snap(Vector3 holdPoint, List<Spot> free, ref Spot spot)
    {
        if (Geometry.FlatDistance(free[0].Place, The.Player.Feet) >= snappingDistance)
            return "Move closer to the placement area";
        spot = free[0];
        return null;
    }

    public override void Take(Furniture piece, Spot spot)
    {
        App.Store.Set(placedKey, 1);
        stationSave.OpenStation();
        StationPreferenceBatch.Save();
        piece.Node.Destroy();
    }
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The bay of one pump, charger or self-checkout. Placing one there opens the machine that has waited in it, unseen.</summary>
/// <param name="stationSave">On the machine. The bay must not lie below it, or it would be switched off with it.</param>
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

    // A look is enough: it is small, and there is only one way to stand in it.
    public override bool IsTouched(Vector3 holdPoint, Ray gaze) =>
        !Placed && space.Grown(Margin) is var near && (near.Holds(holdPoint) || near.Entry(gaze) < SeenFrom);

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

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where furniture of one kind may stand. The placer and the shop know of it as long as its node is active.</summary>
/// <param name="space">In the world.</param>
public abstract class PlacementArea(PlacementArea.AreaTypes areaType, Box space) : Component
{
    public enum AreaTypes { Market = 2, Station, FuelStorage, Charger, SelfCheckout }

    /// <summary>Nothing is to be placed on these now.</summary>
    public static readonly Holds<PlacementArea> Held = Game.Holds<PlacementArea>();

    public readonly AreaTypes areaType = areaType;
    public readonly Box space = space;
    Node? outlines;

    /// <summary>How many pieces it has room for in all, and how many more.</summary>
    public abstract int Slots { get; }
    public abstract int FreeSlots { get; }

    public static IEnumerable<PlacementArea> For(Furnitures.FurnitureTypes type) =>
        ActiveSet<PlacementArea>.Snapshot([]).Where(area => area.areaType == type.AreaType());

    protected override void Enabled() => ActiveSet<PlacementArea>.Add(this);
    protected override void Disabled() => ActiveSet<PlacementArea>.Remove(this);

    /// <summary>Where this piece could stand now.</summary>
    public abstract List<Spot> FreeSpots(Furniture piece);

    /// <summary>The player means this area when he holds a piece at that point and looks that way.</summary>
    public abstract bool IsTouched(Vector3 holdPoint, Ray gaze);

    /// <summary>Draws a held piece to one of the spots that were free when it was taken up. Null, or why it does not.</summary>
    public abstract string? Snap(Vector3 holdPoint, List<Spot> free, ref Spot spot);

    public virtual void Take(Furniture piece, Spot spot) => piece.StandOn(spot, Scene);

    /// <summary>Outlines the area, and in it the spots for this piece.</summary>
    public void ShowSpots(Furniture piece, List<Spot> free)
    {
        HideSpots();
        outlines = Scene.Add(new Node("Outlines"));
        if (free.Count == 0)
            return;
        outlines.Add(new PlacementFootprintGraphic("PlacementBoundary", space.Size).At(space.Centre with { Y = free[0].Place.Y }));
        foreach (var spot in free)
            outlines.Add(PlacementFootprintGraphic.ForSpot(piece.Size, outdoors: areaType != AreaTypes.Market).At(spot.Place, spot.Yaw));
    }

    public void HideSpots()
    {
        outlines?.Destroy();
        outlines = null;
    }
}

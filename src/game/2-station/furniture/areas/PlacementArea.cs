using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>An area where one kind of furniture can be placed. The placer and the shop use it while its node is active.</summary>
/// <param name="space">In world coordinates.</param>
public abstract class PlacementArea(PlacementArea.AreaTypes areaType, Box space) : Component
{
    public enum AreaTypes { Market = 2, Station, FuelStorage, Charger, SelfCheckout }

    /// <summary>Areas where nothing can be placed while they are held.</summary>
    public static readonly Holds<PlacementArea> Held = Game.Holds<PlacementArea>();

    public readonly AreaTypes areaType = areaType;
    public readonly Box space = space;
    Node? outlines;

    /// <summary>How many pieces fit in, including those that are already there.</summary>
    public abstract int Slots { get; }
    public abstract int FreeSlots { get; }

    public static IEnumerable<PlacementArea> For(Furnitures.FurnitureTypes type) =>
        ActiveSet<PlacementArea>.Snapshot([]).Where(area => area.areaType == type.AreaType());

    protected override void Enabled() => ActiveSet<PlacementArea>.Add(this);
    protected override void Disabled() => ActiveSet<PlacementArea>.Remove(this);

    /// <summary>All spots where this piece could be placed now.</summary>
    public abstract List<Spot> FreeSpots(Furniture piece);

    /// <summary>True if the player means this area when they hold a piece at this point and look in this direction.</summary>
    public abstract bool IsTouched(Vector3 holdPoint, Ray gaze);

    /// <summary>Moves the held piece's spot to one of the free ones. Returns null, or the reason why this isn't possible.</summary>
    public abstract string? Snap(Vector3 holdPoint, List<Spot> free, ref Spot spot);

    public virtual void Take(Furniture piece, Spot spot) => piece.StandOn(spot, Scene);

    /// <summary>Draws outlines around the area and around the spots for this piece.</summary>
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

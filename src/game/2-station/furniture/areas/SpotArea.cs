using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>An area with rows of spots. Its pieces can be moved from spot to spot, and always stand straight.</summary>
public abstract class SpotArea(PlacementArea.AreaTypes areaType, Box space) : PlacementArea(areaType, space)
{
    const float SnapReach = 3.5f;
    const float OnSpotAngle = 10; // degrees

    readonly List<Furniture> standing = [];

    /// <summary>Metres within which a saved piece counts as standing on a spot.</summary>
    protected abstract float OnSpotDistance { get; }
    /// <summary>Metres outside the area at which a held piece still counts as inside.</summary>
    protected abstract float Margin { get; }

    /// <summary>All spots for this piece, whether free or taken.</summary>
    protected abstract IEnumerable<Spot> Spots(Furniture piece);
    protected abstract bool Free(Furniture piece, Spot spot, List<Furniture> others);
    protected abstract bool Belongs(Furniture piece);

    /// <summary>The pieces in the area, the oldest first. The next call reuses the list.</summary>
    protected List<Furniture> Standing()
    {
        ActiveSet<Furniture>.Snapshot(standing);
        for (var i = standing.Count - 1; i >= 0; i--)
        {
            if (standing[i].type.AreaType() != areaType || !Belongs(standing[i]))
                standing.RemoveAt(i);
        }
        return standing;
    }

    public override List<Spot> FreeSpots(Furniture piece) => FreeSpots(piece, Standing());

    List<Spot> FreeSpots(Furniture piece, List<Furniture> others) => [.. Spots(piece).Where(spot => Free(piece, spot, others))];

    public override bool IsTouched(Vector3 holdPoint, Ray gaze) => space.Grown(Margin).Contains(holdPoint.Flat(space.Centre.Y));

    public override string? Snap(Vector3 holdPoint, List<Spot> free, ref Spot spot)
    {
        var least = SnapReach;
        foreach (var each in free)
        {
            var distance = Geometry.FlatDistance(each.Place, holdPoint);
            if (distance < least)
                (spot, least) = (each, distance);
        }
        return least < SnapReach ? null
            : space.Contains(holdPoint.Flat(space.Centre.Y)) ? "Move to a free spot for it" : "Keep the object inside the area";
    }

    /// <summary>Moves saved pieces that are off the spots to the nearest free ones. If no spot is free, they stay where they are.</summary>
    protected override void Started()
    {
        List<Furniture> settled = [], loose = [];
        foreach (var piece in Standing())
        {
            var own = FreeSpots(piece, settled).FindAll(spot => IsOn(piece, spot, OnSpotDistance, OnSpotAngle));
            if (own.Count > 0)
                Settle(piece, own[0]);
            else
                loose.Add(piece);
        }
        // The shortest move comes first, so that no piece takes a spot on which another one almost stands.
        while (true)
        {
            var moves = loose.SelectMany(piece => FreeSpots(piece, settled).Select(spot => (piece, spot))).ToList();
            if (moves.Count == 0)
                break;
            var shortest = moves.MinBy(move => Geometry.FlatDistance(move.piece.Spot.Place, move.spot.Place));
            loose.Remove(shortest.piece);
            Settle(shortest.piece, shortest.spot);
        }

        void Settle(Furniture piece, Spot spot)
        {
            if (!IsOn(piece, spot, 0.01f, 0.5f))
                piece.StandOn(spot, Scene);
            settled.Add(piece);
        }
    }

    static bool IsOn(Furniture piece, Spot spot, float metres, float degrees) =>
        Geometry.FlatDistance(piece.Spot.Place, spot.Place) < metres && MathF.Abs(Geometry.AngleTo(piece.Spot.Yaw, spot.Yaw)) < degrees;
}

using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    const float BeforeASpot = 2.8f;

    static ObjectPlacer Placer => The.Station.objectPlacer;

    /// <summary>What he holds comes before all other work.</summary>
    bool PlaceHeldPiece()
    {
        if (Placer.currentObject is not { } piece)
            return false;
        var isAtHarbour = HarbourMarket.Ground.Grown(BeforeASpot).Holds(The.Player.player.WorldPosition);
        foreach (var spot in PlacementArea.For(piece.type).SelectMany(area => area.FreeSpots(piece))
            .OrderBy(spot => HarbourMarket.Serves(spot.Place) != isAtHarbour).ToList())
        {
            if (PlaceOn(spot))
                return true;
        }
        visitor.Tap("Q");
        PutDown();
        return true;
    }

    /// <summary>False when something stayed in the way.</summary>
    public bool PlaceOn(Spot spot)
    {
        WalkTo(spot.Place + Geometry.Turn(spot.Yaw).Forward() * BeforeASpot, 0.4f);
        visitor.Aim(spot.Place + Vector3.UnitY * 0.2f);
        if (visitor.Until(() => Placer.ReadyToPlace, 2) && !OnboardingModalScope.AnyModalOpen)
            visitor.Use();
        return Placer.currentObject == null;
    }

    /// <summary>Ends with its piece in his hands.</summary>
    public bool UnpackCrate()
    {
        if (The.Player.playersCurrentFurnitureBoxInHand == null)
        {
            if (ActiveSet<FurnitureBox>.First(box => !box.IsCarried) is not { } crate)
                return false;
            WalkTo(crate.Node.WorldPosition, NearABox + 0.4f);
            UseThing(crate.Node);
        }
        visitor.Wait(0.6);
        if (The.Player.playersCurrentFurnitureBoxInHand != null)
            visitor.Tap("F");
        return true;
    }

    /// <summary>By its top, which no door covers.</summary>
    public void Lift(Furniture piece)
    {
        PutDown();
        WalkTo(piece.Node.ToWorld(new(0, 0, BeforeASpot)), 0.4f);
        visitor.Aim(piece.Node.ToWorld(new(0, piece.Size.Y - 0.08f, piece.Size.Z / 2)));
        visitor.Use(hold: 2.1);
    }
}

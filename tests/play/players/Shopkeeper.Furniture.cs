using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

// Furniture and its crates.
public sealed partial class Shopkeeper
{
    const float BeforeASpot = 2.8f; // metres

    static ObjectPlacer Placer => The.Station.objectPlacer;

    bool PlaceHeldPiece()
    {
        if (Placer.currentObject is not { } piece)
            return false;
        var isAtHarbour = HarbourMarket.Ground.Grown(BeforeASpot).Contains(Feet);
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

    /// <summary>Places the piece in the player's hands. False if something is in the way.</summary>
    public bool PlaceOn(Spot spot)
    {
        WalkTo(spot.Place + Geometry.Turn(spot.Yaw).Forward() * BeforeASpot, 0.4f);
        visitor.Aim(spot.Place + Vector3.UnitY * 0.2f);
        if (visitor.Until(() => Placer.ReadyToPlace, 2) && !OnboardingModalScope.AnyModalOpen)
            visitor.Use();
        return Placer.currentObject == null;
    }

    /// <summary>Picks up a crate and opens it, so that the piece is in the player's hands. False if there is no crate.</summary>
    public bool UnpackCrate()
    {
        if (The.Player.playersCurrentFurnitureBoxInHand == null
            && ActiveSet<FurnitureBox>.First(box => !box.IsCarried) is { } crate)
            PickUp(crate);
        return UnpackCarriedCrate();
    }

    bool UnpackCarriedCrate()
    {
        if (The.Player.playersCurrentFurnitureBoxInHand == null)
            return false;
        visitor.Wait(0.2 + Hesitates);
        visitor.Tap("F");
        return true;
    }

    /// <summary>Lifts a piece by its top edge, because further down a door may be in front.</summary>
    public void Lift(Furniture piece)
    {
        PutDown();
        WalkTo(piece.Node.ToWorld(new(0, 0, BeforeASpot)), 0.4f);
        visitor.Aim(piece.Node.ToWorld(new(0, piece.Size.Y - 0.08f, piece.Size.Z / 2)));
        visitor.Use(hold: 2.1);
    }
}

/*
 * Gives furniture tests their steps, each built on the one before: Deliver brings a crate, Hold
 * unpacks it, Place puts the piece on a spot. Each step asserts its own success, so a test fails
 * where the trouble starts.
 */
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures;

namespace Tollaven.Tests;

/// <summary>
/// Base class for tests of furniture. The player's level is high enough to buy all of it, and no window for a new level gets in the way.
/// </summary>
public abstract class FurnitureTest : StationTest
{
    protected FurnitureTest()
    {
        Keeper = new(Player);
        The.Stars.JumpToLevel(20);
        The.Stars.IncreaseExp(20, showUI: false);
    }

    protected Shopkeeper Keeper { get; }
    protected static ObjectPlacer Placer => The.Station.objectPlacer;
    protected static List<Furniture> Pieces => ActiveSet<Furniture>.Snapshot([]);
    protected static int Crates => ActiveSet<FurnitureBox>.Count();

    protected void Deliver(FurnitureTypes type)
    {
        // Counted first, since older crates may still be there.
        var before = Crates;
        FurnitureArea.DeliverAtOnce(type.ToString());
        Assert.True(Player.Until(() => Crates > before, 5));
        Player.Wait(2);
    }

    protected Furniture Hold(FurnitureTypes type)
    {
        Deliver(type);
        Assert.True(Keeper.UnpackCrate());
        return Placer.currentObject!;
    }

    /// <summary>
    /// Only works with a piece in hand, as the spots depend on its type and on the piece itself.
    /// The list is worked out anew on each call.
    /// </summary>
    protected static List<Spot> FreeSpots =>
        [.. PlacementArea.For(Placer.currentObject!.type).SelectMany(area => area.FreeSpots(Placer.currentObject))];

    /// <summary>
    /// The index counts the spots that are free once the piece is in hand.
    /// </summary>
    protected Furniture Place(FurnitureTypes type, int spot = 0)
    {
        var piece = Hold(type);
        Assert.True(Keeper.PlaceOn(FreeSpots[spot]), Placer.Objection);
        Player.Wait(1.1);
        return piece;
    }

    protected void Lift(Furniture piece)
    {
        Keeper.Lift(piece);
        Assert.Same(piece, Placer.Lifted);
    }

    protected static void AssertStandsOn(Spot spot, Furniture piece)
    {
        Assert.InRange(Geometry.FlatDistance(spot.Place, piece.Spot.Place), 0, 0.001f);
        Assert.InRange(Geometry.AngleTo(spot.Yaw, piece.Spot.Yaw), -0.1f, 0.1f);
    }
}

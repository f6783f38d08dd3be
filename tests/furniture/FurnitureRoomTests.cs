/*
 * Checks how much furniture the station has room for and where it can stand. StationCapacity
 * counts the room, and the cart and the tablet's cards are held to it. Spots come from the
 * FreeSpots list of FurnitureTest, which depends on the piece in hand. Further tests cover the
 * stock of a full market, the notice of a new level and the import of an old save file.
 */
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures;

namespace Tollaven.Tests;

public sealed class FurnitureRoomTests : FurnitureTest
{
    [Theory]
    [InlineData(FurnitureTypes.Shelf2, 12, "MAX")]
    [InlineData(FurnitureTypes.Shelf4, 3, "MAX")]
    [InlineData(FurnitureTypes.FuelStorage, 3, "MAX 4/4")]
    [InlineData(FurnitureTypes.GusPump, 3, "MAX 4/4")]
    public void ShopSellsNoMoreThanThereIsRoomFor(FurnitureTypes type, int room, string caption)
    {
        var item = Catalogue.Find(type);
        Assert.Equal(room, StationCapacity.Room(item));
        Hold(type);
        The.Orders.orderManager.PlaceOrder(item);
        // One piece is in hand and one on order, and both take room: for Shelf2, 12 becomes 10.
        Assert.Equal(room - 2, StationCapacity.Room(item));
        Player.Tap("Q");

        Player.Tap("Tab");
        Player.Wait(0.6);
        var tablet = The.Tablet;
        // The tablet names the next thing to click on the way to the item, and null at the end of
        // that way.
        while (tablet.NavigationForOnboarding(item) is { } next)
            Player.ClickOn(next.Name);
        Assert.DoesNotContain(caption, Player.Texts());
        // The cart cuts the 99 down to the room left, 10 for Shelf2. Once it is full, a further
        // piece is refused with a toast.
        Cart.AddNewOrder(item, 99);
        Player.Step();
        Assert.Equal(room - 2, Cart.CountOf(type));
        Assert.Contains(caption, Player.Texts());
        Assert.True(tablet.Goods.CardOf(item).buyButton.Disabled);
        Cart.AddNewOrder(item);
        Assert.Equal(("Every slot for this item is already taken", room - 2), (The.Toasts.Shown, Cart.CountOf(type)));

        Cart.DecreaseAnOrderCount(item);
        Player.Step();
        Assert.False(tablet.Goods.CardOf(item).buyButton.Disabled);
    }

    [Fact]
    public void TheBuildingBlocksNoSpot()
    {
        CarManager.VisitsHeld.Take();
        foreach (var type in (FurnitureTypes[])[FurnitureTypes.Shelf3, FurnitureTypes.FuelStorage, FurnitureTypes.GusPump])
        {
            Hold(type);
            foreach (var spot in FreeSpots)
            {
                // Stands 2.8 in front of the spot, on the side that the piece will face, and aims
                // back at it.
                The.Player.playerScript.PlaceAt(spot.Place + Geometry.Turn(spot.Yaw).Forward() * 2.8f, 0);
                Player.Aim(spot.Place);
                Assert.True(Placer.ReadyToPlace, $"{type} at {spot}: {Placer.Objection}");
            }
            // Places the piece on the last spot, so that the hands are free for the next type.
            Player.Use();
        }
    }

    [Fact]
    public void FullMarketHasABoardForEveryProduct()
    {
        new FurnitureArea().Grow();
        MarketArea.FillShelves();
        Assert.Equal(0, The.StoreSlots.FreeSlots);
        var stocked = Cabinets.SelectMany(cabinet => cabinet.shelves).Select(shelf => shelf.data).ToHashSet();
        Assert.All(Catalogue.Items.Where(TabletCategory.Market.Holds), product => Assert.Contains(product, stocked));
    }

    [Fact]
    public void NewLevelAnnouncesOnlyWhatTheShopSells()
    {
        var shop = The.Tablet.Goods;
        The.Stars.JumpToLevel(9);
        // Exactly the experience that level 9 lacks, so the notices for level 10 appear.
        The.Stars.IncreaseExp(The.Stars.ExpToNextLevel, showUI: false);
        Player.Wait(1);
        Assert.All(Catalogue.Items.Where(item => item.levelToOrder == 10),
            item => Assert.Equal(shop.Sells(item), Player.Texts().Contains(item.itemName)));
    }

    [Fact]
    public void TheOldFurnitureFileIsImportedOnceAndItsPiecesGetSpots()
    {
        const string Old = """
            {"savedData": [
              {"id": "a", "type": 2, "position": {"x": -0.8, "y": 0.42, "z": 0}, "eulerAngles": {"x": 0, "y": 37, "z": 0}},
              {"id": "b", "type": 99, "position": {"x": 0, "y": 0, "z": 0}, "eulerAngles": {"x": 0, "y": 0, "z": 0}},
              {"id": "c", "type": 4, "position": {"x": 5, "y": 0, "z": -37}, "eulerAngles": {"x": 0, "y": 200, "z": 0}},
              {"id": "d", "type": 5, "position": {"x": -8, "y": 0, "z": -27}, "eulerAngles": {"x": 0, "y": 0, "z": 0}}]}
            """;
        var (path, before) = (Path.Combine(Player.Data, "FurnitureSave.json"), Holdings.StandingFurniture);
        File.WriteAllText(path, Old);
        for (var start = 0; start < 2; start++)
        {
            Player.LosePower().Wait(1.1);
            // Of four entries three arrive: type 99 is unknown and dropped. A second import would
            // make it before + 6 on the next start.
            Assert.Equal(before + 3, Holdings.StandingFurniture);
            // The new pieces are next to those that the station starts with. Those keep their spots.
            AssertStandsOn(new(new(0.55f, 0, 1.38f), 180), Pieces.Single(piece => piece.type == FurnitureTypes.Shelf3));
            AssertStandsOn(new(new(3.15f, 0, -36.7894f), 180),
                Pieces.Single(piece => piece is { type: FurnitureTypes.FuelStorage, StartsInScene: false }));
            Assert.Equal("pump-4", ActiveSet<Pump>.Snapshot([])[^1].Node.Name);
        }
        // The old file stays as it was, so something else must record that the import is done.
        Assert.Equal(Old, File.ReadAllText(path));
    }
}

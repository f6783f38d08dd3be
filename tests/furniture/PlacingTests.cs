/*
 * Takes pieces through unpacking, placing, lifting, returning and selling, and compares
 * experience, cash, crates and standing furniture with the values noted at the start. Experience
 * rises when a piece is placed and falls when it is lifted; a sale adds cash. Two tests cut the
 * power midway: the station is then loaded again, so pieces held from before are stale and must be
 * looked up afresh.
 */
using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures;

namespace Tollaven.Tests;

public sealed class PlacingTests : FurnitureTest
{
    [Fact]
    public void ShelfKeepsItsGoodsWhenMovedAndLeavesNothingBehindWhenSold()
    {
        var (stars, cash) = (The.Stars.exp, The.Cash.currencyAmount);
        var shelf = Place(FurnitureTypes.Shelf2);
        var id = shelf.saved!.id;
        MarketArea.FillShelves();
        Player.Wait(2);
        Assert.Equal((stars + 3, 0), (The.Stars.exp, Crates));

        Lift(shelf);
        Assert.Equal(stars, The.Stars.exp);
        // The spots must be read while the shelf is lifted, because FreeSpots needs a piece in
        // hand.
        var (goods, elsewhere) = (shelf.Get<Cabinet>()!.shelves.Sum(board => board.Count), FreeSpots[^1]);
        Assert.True(Keeper.PlaceOn(elsewhere));
        Player.LosePower().Wait(1.1);
        // The power cut replaced the objects, but the saved id stays the same.
        shelf = Pieces.Single(piece => piece.saved!.id == id);
        AssertStandsOn(elsewhere, shelf);
        Assert.Equal((goods, stars + 3), (shelf.Get<Cabinet>()!.shelves.Sum(board => board.Count), The.Stars.exp));
        Assert.False(The.Station.place.Map.IsFree(elsewhere.Place, new()));

        // Goods on the shelf are paid back at their purchase price; a board without a product
        // counts as 0. The sum has to be taken before the sale.
        var paid = shelf.Get<Cabinet>()!.shelves.Sum(board => board.Count * (board.data?.unitPurchasePrice ?? 0));
        Assert.True(paid > 0);
        Lift(shelf);
        Player.Tap("X");
        // 30 is the price of the shelf itself. Lifting has already taken the 3 points back.
        Assert.Equal((cash + 30 + paid, stars), (The.Cash.currencyAmount, The.Stars.exp));
        Assert.True(The.Station.place.Map.IsFree(elsewhere.Place + Geometry.Turn(elsewhere.Yaw).Forward() * 0.3f, new()));
        Assert.DoesNotContain(id, File.ReadAllText(Path.Combine(Player.Data, "store.json")));
    }

    [Theory]
    [InlineData(FurnitureTypes.Shelf4)]
    [InlineData(FurnitureTypes.FuelStorage)]
    [InlineData(FurnitureTypes.GusPump)]
    public void PowerCutsNeitherLoseNorDuplicateFurniture(FurnitureTypes type)
    {
        var (standing, stars, cash) = (Holdings.StandingFurniture, The.Stars.exp, The.Cash.currencyAmount);
        // The crates are a total, while pieces and money are changes since the start. Experience
        // must match the pieces that stand, so none is gained by repeated lifting and placing.
        void CutAndFind(int crates, int pieces, float money)
        {
            Player.LosePower().Wait(1.1);
            Assert.Equal((crates, standing + pieces, cash + money), (Crates, Holdings.StandingFurniture, The.Cash.currencyAmount));
            Assert.Equal(stars + pieces * Catalogue.Find(type).plusStarWhenPlaced, The.Stars.exp);
        }

        Hold(type);
        // The piece was in hand and not yet placed, so it comes back in its crate.
        CutAndFind(1, 0, 0);
        Keeper.UnpackCrate();
        Player.Tap("Q");
        Assert.NotNull(The.Player.playersCurrentFurnitureBoxInHand);
        CutAndFind(1, 0, 0);

        Keeper.UnpackCrate();
        Assert.True(Keeper.PlaceOn(FreeSpots[0]), Placer.Objection);
        CutAndFind(0, 1, 0);
        if (type == FurnitureTypes.GusPump)
            return;
        Lift(Pieces.Last(piece => piece.type == type));
        // A lifted piece that was placed before counts as standing again after the cut, unlike one
        // fresh from a crate.
        CutAndFind(0, 1, 0);
        Lift(Pieces.Last(piece => piece.type == type));
        Player.Tap("X");
        CutAndFind(0, 0, Catalogue.Find(type).unitSalePrice);
    }

    [Fact]
    public void PlayersAreToldWhyAPieceCannotBePlaced()
    {
        void AssertRefused(string why)
        {
            Player.Use();
            Assert.Equal(why, Placer.Objection);
            Assert.Contains(why, Player.Texts());
        }

        Hold(FurnitureTypes.GusPump);
        Player.WalkTo(new(14, 0, -16));
        Player.Look(90, 10);
        AssertRefused("Move into the placement area");
        Player.Aim(new(7.3f, 1, -27.5f));
        AssertRefused("Move closer to the placement area");
        // Escape puts the piece back into the crate and is used up by that: the mouse stays
        // captured.
        Player.Tap("Escape");
        Assert.True(Player.App.Input.CapturesMouse);
        The.Player.playersCurrentFurnitureBoxInHand!.Emptied();

        Hold(FurnitureTypes.Shelf2);
        Player.WalkTo(new(-6.4f, 0.1f, -11)); // outside, behind the strip curtain
        Player.Look(0, 12);
        AssertRefused("Move into the placement area");
        var spot = FreeSpots[2];
        Player.WalkTo(new(-0.9f, 0.42f, -3));
        Player.Look(180, 40);
        AssertRefused("Move to a free spot for it");
        // The spot was free when chosen; the box now covers it, so the refusal has another reason
        // than before.
        Station.Add(ProductBox.Make(Catalogue.Items[0]).Node.At(spot.Place));
        Assert.False(Keeper.PlaceOn(spot));
        AssertRefused("Blocked by another object");
    }

    [Fact]
    public void AStartingShelfIsLiftedOnlyByALongPressAndCannotBeSold()
    {
        var shelf = Pieces.First(piece => piece.saved!.id == "shelf 0");
        var (stars, cash, spot) = (The.Stars.exp, The.Cash.currencyAmount, shelf.Spot);
        Player.WalkTo(shelf.Node.ToWorld(new(0, 0, 2)));
        Player.Aim(shelf.Node.ToWorld(Vector3.UnitY));
        // Let go too early. The second try below holds for 3 seconds in all, but looks away after
        // the first, which cancels it as well.
        Player.Use(hold: 1.8);
        Player.Press("E");
        Player.Wait(1);
        Assert.Contains("-3", Player.Texts());
        Player.Look(180, 0);
        Player.Wait(2);
        Player.Release("E");
        Assert.Equal((null, stars), (Placer.currentObject, The.Stars.exp));

        Lift(shelf);
        Assert.DoesNotContain("SELL", Player.Texts());
        // The key that sells other pieces must do nothing here, and Q then sends the shelf back to
        // its spot.
        Player.Tap("X");
        Player.WalkTo(spot.Place, 0.3f);
        Player.Tap("Q");
        Player.Wait(3);
        AssertStandsOn(spot, shelf);
        Assert.Equal((stars, cash), (The.Stars.exp, The.Cash.currencyAmount));
        // The player stood where the shelf went back to, and was moved out of it.
        Assert.InRange(shelf.Node.ToLocal(The.Player.Feet).Z, 0.8f, 1.5f);
    }

    [Fact]
    public void ASecondPumpAddsACounterAndGetsCars()
    {
        Place(FurnitureTypes.GusPump);
        // Index 1 is the pump just placed, after the one the station starts with.
        var pump = ActiveSet<Pump>.Snapshot([])[1];
        Assert.Equal("pump-2", pump.Node.Name);
        Assert.True(The.Station.gasServicePointSecond.Node.IsActive);
        Assert.True(Keeper.WorkUntil(() => pump.currentCar != null, 120));
        var car = pump.currentCar!;
        Assert.True(Keeper.WorkUntil(() => car.isLeaving, 120));
        Assert.True(car.currentFuelAmount > 0);
    }

    [Fact]
    public void LiftingATankReducesTheCapacityAndReleasesTheHose()
    {
        var fuel = The.Fuel;
        var tank = Place(FurnitureTypes.FuelStorage);
        Assert.Equal(200, fuel.fuelCapacity);
        CarManager.VisitsHeld.Take();
        AddCash(200);
        Cart.AddNewOrder(Catalogue.Find("Fuel 200 L")!);
        Cart.GiveOrders();
        Assert.True(Player.Until(() => fuel.truck.IsWaitingForFuelService, 120));
        // Noted before the new tank is filled. The total must be the same after that tank is
        // lifted in mid-filling, so the litres pumped so far are neither lost nor counted twice.
        var litres = Holdings.Now.Litres;
        tank.Get<FuelStorage>()!.inlet.FillFromWorker(fuel.truck.hose);

        Player.Wait(1);
        tank.Node.InChildren<TakeFurnitureBack>().Single().TakeFurniture();
        Player.Wait(0.1);
        Assert.Equal(100, fuel.fuelCapacity);
        Player.Tap("X");
        // The truck waits for service again, which shows that the hose came off the lifted tank.
        Assert.True(Player.Until(() => fuel.truck.IsWaitingForFuelService, 2));
        Assert.Equal(litres, Holdings.Now.Litres);
        Assert.True(Keeper.WorkUntil(() => fuel.IsCapacityFull, 120));
    }

    [Fact]
    public void PickingUpACratePutsDownTheCarriedBox()
    {
        var carton = Boxes.Single();
        Player.WalkTo(carton.Node.WorldPosition, 1.9f);
        Player.Aim(Sight.MiddleOf(carton.Node));
        Player.Use();
        Hold(FurnitureTypes.Shelf3);
        // F ends the placing but leaves the crate in hand, so the tool can't be taken until Q puts
        // the crate down.
        Player.Tap("F");
        Assert.Equal((false, false, null), (carton.IsCarried, carton.coverIsOpen, Placer.currentObject));
        Assert.False(HandTool.CanBeTaken);
        Player.Tap("Q");
        Player.Wait(2);
        Assert.Equal((false, true), (The.Player.HoldsItem, HandTool.CanBeTaken));
        Assert.True(ActiveSet<FurnitureBox>.First()!.IsResting);
    }
}

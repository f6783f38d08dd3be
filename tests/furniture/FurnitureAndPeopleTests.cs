/*
 * Puts furniture and shoppers in each other's way and checks that the station goes on working. One
 * test sells a cooler at set moments while a shopper stands at it; the other runs three days in
 * which cabinets are added, moved and sold at random between spells of the Shopkeeper's work. Both
 * lift pieces through LiftAtOnce.
 */
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures;

namespace Tollaven.Tests;

public sealed class FurnitureAndPeopleTests : FurnitureTest
{
    static readonly FurnitureTypes[] cabinets =
        [FurnitureTypes.Shelf1, FurnitureTypes.Shelf2, FurnitureTypes.Shelf3, FurnitureTypes.Shelf4];

    /// <summary>
    /// Calls the component directly, so the lift comes at the exact moment the test wants and not
    /// after a walk and a long press.
    /// </summary>
    static void LiftAtOnce(Furniture piece) => piece.Node.InChildren<TakeFurnitureBack>().Single().TakeFurniture();

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.7)]
    [InlineData(1.3)]
    [InlineData(1.9)]
    public void SellingACoolerWhileAShopperUsesItStrandsNobody(double seconds)
    {
        CarManager.VisitsHeld.Take();
        var piece = Furnitures.Make(FurnitureTypes.Shelf3);
        The.StoreSlots.Take(piece, The.StoreSlots.FreeSpots(piece)[3]);
        var cooler = piece.Get<Cabinet>()!;
        var box = ProductBox.Make(Catalogue.Find("Cola")!);
        Station.Add(box.Node.At(piece.Node.ToWorld(new(0, 1, 1))));
        box.OpenCloseCover();
        while (cooler.shelves[2].TryTakeItemFromWorker(box)) { }
        var shoppers = The.Customers.marketCustomers;
        CustomerAI? AtTheCooler() => shoppers.FirstOrDefault(each => piece.Node.ToLocal(each.Node.WorldPosition).Length() < 1.6f);
        Assert.True(Player.Until(() => AtTheCooler() != null, 100));
        var shopper = AtTheCooler()!;

        Player.Wait(seconds);
        LiftAtOnce(piece);
        Placer.Sell();
        // The shopper must leave the list within 60 seconds although the cooler is gone.
        Assert.True(Keeper.WorkUntil(() => !shoppers.Contains(shopper), 60), Facts.Read(Player, "customers"));
    }

    [Fact]
    public void DaysEndWhileFurnitureIsAddedMovedAndSold()
    {
        var luck = new Chance(3, "furniture");
        Debug("Hire_Station_Team");
        for (var day = 1; day <= 3; day++)
        {
            The.Fuel.AddFuel(200);
            while (!The.Day.JobsDone)
            {
                // Gives 600 seconds per day, counted from zero: day 3 has to finish its jobs
                // before 1800.
                Assert.True(Player.App.Real.Now < day * 600, "The day can be ended.");
                if (luck.Happens(0.4f))
                    Add(Furnitures.Make(luck.Pick(cabinets)));
                else
                    Move(luck.Pick(Cabinets).Get<Furniture>()!);
                // The result is ignored: this only lets 0.5 to 4 seconds of work pass before the
                // next change, or less if the jobs get done.
                Keeper.WorkUntil(() => The.Day.JobsDone, luck.Between(0.5f, 4));
            }
            Assert.True(Keeper.WorkUntil(() =>
            {
                Player.Tap("N");
                return The.Day.day > day && !The.Day.IsChanging && !OnboardingModalScope.AnyModalOpen;
            }, 120));
        }

        void Add(Furniture piece)
        {
            if (The.StoreSlots.FreeSpots(piece) is not [_, ..] free)
                return;
            The.StoreSlots.Take(piece, luck.Pick(free));
            MarketArea.FillShelves();
        }

        // Prefers a cabinet in front of which somebody stands.
        void Move(Furniture anyPiece)
        {
            if (The.Player.HoldsItem || !The.Player.IsFree || OnboardingModalScope.AnyModalOpen)
                return;
            LiftAtOnce(Cabinets.Find(cabinet => CabinetCustomerQueue.Of(cabinet).Count > 0)?.Get<Furniture>() ?? anyPiece);
            Player.Wait(luck.Between(0, 1));
            if (luck.Happens(0.3f))
                Placer.Sell();
            else if (luck.Happens(0.5f))
                Keeper.PlaceOn(luck.Pick(FreeSpots));
            // About 30% of the lifted pieces go to Sell and 35%, half of the rest, to a new spot.
            // The others are returned here, as is one that is still lifted after a failed sale or
            // placing.
            if (Placer.Lifted != null)
                Placer.Return();
        }
    }
}

using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Rules for prices, gifts and levels. Players must never get stuck without money, nor make money out of nothing.</summary>
public sealed class EconomyTests() : StationTest(Start.Open)
{
    [Fact]
    public void PricesAndLevelsAllowNeitherDeadEndsNorEndlessMoney()
    {
        var firstProducts = Catalogue.Items.Where(item => item is { levelToOrder: 1, aisle: not Aisles.Nowhere });
        Assert.InRange(firstProducts.Min(item => item.BoxPrice), 0, NewDayEnergyUI.money);
        Assert.All(Catalogue.Items.Where(item => item.furnitureType != null), piece => Assert.True(piece.unitSalePrice < piece.BoxPrice));
        Assert.All(Catalogue.Items.Where(item => item.furnitureType == null),
            item => Assert.InRange(item.marketPrice, item.unitPurchasePrice + 0.01f, item.maxUnitSalePrice));

        var cheapestShift = ActiveSet<Worker>.Snapshot([]).Min(worker => worker.workerData.energy);
        Assert.All(TaskTable.Weeks.SelectMany(week => week).Where(task => task.taskType == GameTaskTypes.TaskType.HireWorker),
            task => Assert.True(task.giftCount < task.targetAmount * cheapestShift));

        var businesses = StationExpansionCatalog.entries;
        Assert.Equal(businesses.OrderBy(entry => entry.price), businesses);
        var unlocking = Catalogue.Items.Select(item => item.levelToOrder).Concat(businesses.Select(entry => entry.requiredLevel));
        Assert.Empty(Enumerable.Range(1, businesses[^1].requiredLevel).Except(unlocking));
    }

    [Fact]
    public void PlayerWhoSpentEverythingOnFurnitureRecoversWithinFiveDays()
    {
        foreach (var type in (Furnitures.FurnitureTypes[])[Furnitures.FurnitureTypes.Shelf4, Furnitures.FurnitureTypes.Shelf1])
        {
            while (Furnitures.Make(type) is var piece && The.StoreSlots.FreeSpots(piece) is [var spot, ..])
                The.StoreSlots.Take(piece, spot);
        }
        Boxes.ForEach(box => box.ThrowToTrash(default));
        SetCash(0);
        The.Energy.IncreaseCurrencyAndSave(-The.Energy.currencyAmount);
        The.Fuel.AddFuel(-The.Fuel.currentFuel);
        Player.Wait(2);
        Assert.Equal(("", ""), (Facts.Read(Player, "stock"), Facts.Read(Player, "boxes")));

        var owner = new Owner(Player);
        while (The.Day.day <= 5 && Player.Played < 30 * 60 && !(The.Cash.currencyAmount > 60 && The.Fuel.IsHaveFuel))
            owner.DoNext();
        Assert.True(The.Cash.currencyAmount > 60 && The.Fuel.IsHaveFuel, $"Day {The.Day.day}: {Holdings.Now}");
    }
}

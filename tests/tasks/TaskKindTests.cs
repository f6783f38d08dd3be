using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.GameTaskTypes.TaskType;

namespace Tollaven.Tests;

/// <summary>Completes every kind of task in the tables by playing.</summary>
public sealed class TaskKindTests : StationTest
{
    public static TheoryData<GameTaskTypes.TaskType> Kinds => [.. TaskTable.Days.Concat(TaskTable.Weeks).Append(TaskTable.Casino)
        .SelectMany(list => list).Select(task => task.taskType).Distinct()];

    static GameTaskData? Offered(GameTaskTypes.TaskType kind) =>
        The.Tasks.Sets.SelectMany(set => set.Tasks).FirstOrDefault(task => task.taskType == kind);

    [Theory]
    [MemberData(nameof(Kinds))]
    public void PlayingCompletesTheTask(GameTaskTypes.TaskType kind)
    {
        Player.Wait(0.1);
        for (var day = 0; day < TaskTable.Days.Length && Offered(kind) == null; day++)
        {
            Player.App.Calendar.Skip(TimeSpan.FromDays(1));
            Player.Wait(1.1);
        }
        var task = Offered(kind)!;
        StationTaskProgress.Record(kind, task.ProgressTarget - task.currentAmount - 1);
        Player.Wait(1.1);
        Assert.False(task.IsComplete);

        Do(kind);
        Assert.True(Player.Until(() => Offered(kind)!.IsComplete, 30), Offered(kind)!.ProgressText);
    }

    [Fact]
    public void TheFurnitureTaskCompletesWhenThereIsNoRoomLeft()
    {
        Player.Wait(1.1);
        Assert.False(Offered(PlaceStationFurniture)!.IsComplete);
        new FurnitureArea().Grow();
        Player.Restart().Wait(1.1);
        Assert.True(Offered(PlaceStationFurniture)!.IsReady);
    }

    void Do(GameTaskTypes.TaskType kind)
    {
        var keeper = new Shopkeeper(Player);
        switch (kind)
        {
            case FillVehicle or RestockShelf or CashRegister or LevelUp:
                keeper.WorkUntil(() => Offered(kind)!.IsComplete, 300);
                break;
            case OrderFromShop or OrderFuel:
                AddCash(500);
                Cart.AddNewOrder(Catalogue.Items.First(item => item.furnitureType == null && item.isFuel == (kind == OrderFuel)), 1);
                Cart.GiveOrders();
                break;
            case PlaceStationFurniture:
                FurnitureArea.DeliverAtOnce(Catalogue.Items.First(item => item.furnitureType != null).furnitureType.ToString()!);
                keeper.WorkUntil(() => Offered(kind)!.IsComplete, 300);
                break;
            case CleanStation:
                var dirt = ActiveSet<Dirt>.First()!.Node.WorldPosition;
                Player.WalkTo(dirt, 1.5f);
                Player.Aim(dirt);
                Player.Use(hold: 2.5);
                break;
            case HireWorker:
                keeper.Wake(Worker.Named(CashierWorker.Data.name)!);
                Player.Tap("1");
                break;
            case EnterGame:
                Player.Quit();
                Player.App.Calendar.Skip(TimeSpan.FromDays(1));
                Player.ComeBack();
                Player.WaitForStation();
                break;
            case CasinoSlotSpin or CasinoSlotWin:
                var machine = SitAt<SlotMachineUI>(1.4f);
                machine.Controller.forcedSymbolIds = SlotDebugOptions.Grids["small"].Split(' ');
                Player.Tap("Space");
                break;
            case CasinoRouletteSpin or CasinoRouletteWin:
                SitAt<RouletteGame>(0.8f).NextNumber = 17;
                Player.ClickOn("BET VIEW");
                Player.Wait(1);
                Player.ClickOn("Bet area 17");
                Player.Tap("Space");
                break;
            case CasinoBlackjackHand or CasinoBlackjackWin:
                SitAt<BlackjackGame>(0.8f).NextCards = "A,9,K,7";
                Player.Tap("1");
                Player.Tap("Space");
                break;
        }
    }

    /// <summary>Sits down at a free game, with enough chips.</summary>
    T SitAt<T>(float height) where T : Component
    {
        The.Chips.IncreaseCurrencyAndSave(1000);
        Player.Travel(exit: false);
        foreach (var game in Place.Current!.Scene.InChildren<T>().ToList())
        {
            The.Player.playerScript.PlaceAt(game.Node.ToWorld(new(0, 0, 1.6f)), game.Node.WorldRotation.Yaw() + 180);
            Player.Aim(game.Node.ToWorld(new(0, height, 0)));
            Player.Use();
            Player.Wait(2);
            if (Window != "")
                return game;
        }
        throw new InvalidOperationException($"No {typeof(T).Name} took the player.");
    }
}

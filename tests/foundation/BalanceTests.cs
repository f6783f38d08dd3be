using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

[Collection("Station")]
public sealed class BalanceTests : IDisposable
{
    readonly App app = App.WithoutWindow(Directory.CreateTempSubdirectory("tollaven").FullName);
    readonly SimulationMoneyManager cash;

    public BalanceTests()
    {
        Game.Start(app);
        while (!BootGame.StationReady)
            app.Step(0.05);
        cash = SimulationGameComponents.Instance!.moneyManager;
    }

    public void Dispose()
    {
        app.Dispose();
        Directory.Delete(app.Folder, recursive: true);
        Assert.Empty(app.Log.Errors);
    }

    [Fact]
    public void WhatIsEarnedAndSpentSurvivesAKill()
    {
        cash.IncreaseMoneyAndWrite(12.5f, default, true, true, "customer_payment");
        cash.IncreaseMoneyAndWrite(-40, default, true, true, "shop_order");
        SimulationGameComponents.Instance!.energyManager.ChangeEnergy(-3, "energy_use");
        var disk = new Store(app.Folder);
        Assert.Equal((12.5f, 17, 12.5f, -40f), (disk.Get("Money", 0f), disk.Get("Energy", 0), disk.Get("Income", 0f), disk.Get("Cost", 0f)));
    }

    [Fact]
    public void DoorStaysOpenForTheSecondCustomer()
    {
        var station = app.World.Scenes.First(scene => scene.Name == StationScene.Name);
        var door = station.FindDeep("Market door")!.Get<MarketDoor>()!;
        var step = station.FindDeep("Market door")!.WorldPosition;
        Node Shopper()
        {
            var shopper = station.Add(new Node("Shopper") { Tag = "Customer" }.At(step with { Z = step.Z - 10 }));
            shopper.Add(new BoxCollider(new(0.5f)));
            app.Step(0.05);
            shopper.WorldPosition = step;
            app.Step(0.05);
            return shopper;
        }
        var (first, second) = (Shopper(), Shopper());
        Assert.True(door.IsOpen);
        first.WorldPosition += new System.Numerics.Vector3(0, 0, -10);
        app.Step(0.05);
        Assert.True(door.IsOpen);
        second.Active = false;
        app.Step(0.05);
        Assert.False(door.IsOpen);
    }
}

using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public abstract class StaffTest : StationTest
{
    protected static Worker Cashier => Worker.Named(WorkerData.Cashier.name)!;
    protected static Worker Stocker => Worker.Named(WorkerData.Stocker.name)!;
    protected static Worker Fueler => Worker.Named(WorkerData.Fueler1.name)!;
    protected static List<Worker> Team => ActiveSet<Worker>.Snapshot([]);
    protected static FuelManager Fuel => FuelManager.Instance!;

    protected static void Order(string item, int count = 1)
    {
        Cart.AddNewOrder(Catalogue.Find(item)!, count);
        Cart.GiveOrders();
    }

    /// <summary>Sales bring levels, and their windows would stay open.</summary>
    protected bool Until(Func<bool> happened, double seconds) => Player.Until(() =>
    {
        if (Window == "level_up_reward")
            Player.Tap("Escape");
        return happened();
    }, seconds);

    protected void Await(Worker worker, WorkerState state, double seconds = 150) =>
        Assert.True(Until(() => worker.state == state, seconds), $"{worker.Node.Name} is {worker.state}, and never {state}.");

    protected void SleepOneNight()
    {
        Player.Tap("N");
        Assert.True(Player.Until(() => Window == "level_results", 3));
        while (!The.Day.IsRunning || Window != "")
        {
            Player.Wait(1);
            Player.Tap("Escape");
        }
    }
}

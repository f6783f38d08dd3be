using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>If the game can't be saved or read, as little as possible is lost and the player is informed.</summary>
public sealed class SavingTests : StationTest
{
    [Fact]
    public void AFailingDiskKeepsAWarningOnTheScreenAndLeavingAsksFirst()
    {
        string[] Words() => [.. Player.Texts().Where(text => text.Contains("SAVED") || text.Contains("you'll lose"))];
        var blocker = Directory.CreateDirectory(Path.Combine(Player.Data, "store.json.tmp"));
        The.Energy.IncreaseCurrencyAndSave(77 - The.Energy.currencyAmount);
        Assert.True(Player.Until(() => The.Toasts.Shown.Contains("can't be saved"), 2));
        Player.Wait(12);
        The.Energy.IncreaseCurrencyAndSave(1);
        Assert.False(Player.Until(() => The.Toasts.Shown.Contains("saved"), 8));
        Assert.Equal(["NOT SAVED"], Words());
        Player.App.Leave();
        Player.Wait(1);
        Assert.Equal(3, Words().Length);

        blocker.Delete();
        Assert.True(Player.Until(() => The.Toasts.Shown.Contains("saved again"), 4));
        Assert.Empty(Words());
        Player.App.Leave();
        Player.Step();
        Assert.True(Player.App.IsQuitting);
        Player.LosePower();
        Assert.Equal(78, The.Energy.currencyAmount);
    }

    [Fact]
    public void AHangingDiskIsReportedAndHoldsUpNobodyWhoLeaves()
    {
        using var disk = new ManualResetEventSlim();
        using var _ = new Hold(disk.Set); // also if the test fails, or its end would wait forever
        SaveQueue.IsInBackground = true;
        SaveQueue.Add(Path.Combine(Player.Data, "hangs"), [], _ => disk.Wait());
        Assert.True(Player.Until(() => The.Toasts.Shown.Contains("can't be saved"), 30));
        Player.App.SetFocus(false);
        Player.Step();
        Player.App.SetFocus(true);
        Player.App.Leave();
        Player.Wait(1);
        Assert.Contains("unsaved", Window);

        disk.Set();
        SaveQueue.Finish();
        Assert.True(Player.Until(() => The.Toasts.Shown.Contains("saved again"), 4));
        Assert.DoesNotContain("unsaved", Window);

        disk.Reset();
        SaveQueue.Add(Path.Combine(Player.Data, "hangs"), [], _ => disk.Wait());
        Player.Wait(25);
        Player.App.Leave();
        Player.Wait(1);
        Player.Click(Player.ButtonAt("LEAVE ANYWAY"));
        Assert.True(Player.App.IsQuitting);
        disk.Set();
        Assert.True(SpinWait.SpinUntil(() => !SaveQueue.IsBusy, 5000));
    }

    [Fact]
    public void PlayersWhoLostTheirGameAreToldWhereTheOldFileIs()
    {
        Player.Kill();
        foreach (var file in Directory.GetFiles(Player.Data, "store.json*"))
            File.WriteAllText(file, "torn");
        Player.ComeBack();
        Player.WaitForStation().Wait(0.5);
        Assert.Equal("torn", File.ReadAllText(Player.Texts().Single(text => text.StartsWith(Player.Data, StringComparison.Ordinal))));
        Player.Tap("Enter");
        Assert.DoesNotContain("lost_game", Window);
        Assert.Null(Player.LosePower().App.Store.LostGame);
    }

    [Fact]
    public void OnlyOneOfTwoCarsSavedAtTheSamePumpIsRestored()
    {
        var pump = ActiveSet<Pump>.First()!;
        Assert.True(Player.Until(() => pump.currentCar is { WantsFuel: true }, 90));
        Player.Quit();
        var saved = SavedTraffic.Read();
        var first = saved.cars.First(car => car.isPaused);
        (saved with { cars = [first, first with { id = 900 }] }).Write();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.DoesNotContain(The.Traffic.Cars, car => car.id == 900);
        Player.Stepped = () =>
        {
            Crew.FillCars();
            Crew.ServeDrivers();
        };
        Assert.True(Player.Until(() => The.Traffic.Cars.All(car => car.id != first.id || car.isLeaving), 90));
    }

    [Fact]
    public void ABoxInTheBinStaysDeletedAfterACrash()
    {
        var before = Boxes.Count;
        Boxes[0].ThrowToTrash(default);
        Player.LosePower();
        Assert.Equal(before - 1, Boxes.Count);
    }
}

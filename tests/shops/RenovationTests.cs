using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class RenovationTests : CoffeeShopTest
{
    static bool PlayerIsFree => The.Hud.IsFree && !Shop.Busy && Game.App.Look.Camera.View!.Node.IsPartOf(The.Player.player);

    void Upgrade(string key = "R")
    {
        Player.Tap(key);
        Assert.True(Shop.Busy);
        Player.Tap("R"); // does nothing during the cut-scene
        Assert.True(Player.Until(() => !Shop.Busy, 8));
        Player.Wait(0.6);
    }

    [Fact]
    public void StarsAreBoughtLevelByLevelAndEachChangesTheShop()
    {
        Own("", cash: 12_500);
        Assert.False(Shop.Buy(1));
        for (var star = 0; star < 12; star++)
        {
            Upgrade();
            Assert.Equal((star + 1, true), (Shop.Stars, PlayerIsFree));
            Assert.Equal(star == 1, The.Toasts.Shown == "Rodidizu Coffee is open!");
            Assert.Equal(star is 3 or 7, Player.Texts().Contains($"LEVEL {Shop.Level} UNLOCKED!"));
            var key = Shop.Shop.Stations[star % 4].Key;
            var look = Assert.Single(Shop.Node, child => child.Active && child.Name.StartsWith(key + " ", StringComparison.Ordinal));
            Assert.Equal($"{key} {star / 4 + 1}", look.Name);
            Assert.False(Player.App.Assets.IsInMemory($"models/coffeeshop/{key.ToLowerInvariant()}_{star / 4}.glb"));
            Assert.All(look.Where(piece => piece.Get<MeshView>() != null), piece => Assert.Equal(Vector3.One, piece.Scale));
            if (star is 3 or 5)
                AssertReadsInEveryLanguage();
        }
        Assert.Equal((0, 650, -1), (The.Cash.currencyAmount, Shop.RentCap, Shop.Next));
        Assert.DoesNotContain("Upgrade", Player.Texts());
    }

    [Fact]
    public void AnUpgradeWithManyPiecesIsNotLouderThanAJingle()
    {
        Own("", cash: 400);
        var recorder = new Recorder(Player);
        SoundManager.PlayEffect(Sounds.levelUp);
        Player.Wait(2);
        var jingle = recorder.Loudest;
        recorder.Clear();
        Upgrade();
        Assert.InRange(recorder.Loudest, jingle - 10, jingle + 2);
    }

    [Fact]
    public void AnInterruptedCutsceneCostsTheStarOnceAndFreesThePlayer()
    {
        Own("", cash: 1000);
        Player.Tap("R");
        Player.Wait(1.4);
        Player.LosePower();
        Assert.Equal((600, "1000", true), (The.Cash.currencyAmount, Shop.StarDigits, PlayerIsFree));

        Assert.True(Shop.Buy(1));
        Player.Wait(1.4);
        Shop.Node.Part("Upgrade show").Active = false;
        Player.Wait(1.1);
        Assert.Equal((100, true, true), (The.Cash.currencyAmount, PlayerIsFree, Shop.Node.Part("Counter 1").Active));
    }

    [Fact]
    public void WindowsWaitForTheEndOfTheCutscene()
    {
        Own("", cash: 400);
        Player.Tap("R");
        The.Stars.IncreaseExp(The.Stars.ExpToNextLevel, showUI: false);
        StationVip.Extend(Player.App.Calendar.Utc.AddDays(1));
        while (Shop.Busy)
        {
            Player.Step();
            Assert.Equal((true, ""), (StationVip.GiftWaiting, Window));
        }
        Assert.True(Player.Until(() => Window == "level_up_reward", 1));
        Player.Tap("Escape");
        Assert.True(Player.Until(() => Window == "vip_offer", 5));
    }

    [Fact]
    public void TheListSellsByDigitKeyAndClosesWithEscapeOrAStep()
    {
        Own("1000", cash: 350);
        foreach (var close in new Action[] { () => Player.Tap("Escape"), () => Player.Hold("W", 0.4) })
        {
            Player.Tap("L");
            Assert.Contains("Pastry Case", Player.Texts());
            AssertReadsInEveryLanguage();
            close();
            Player.Wait(0.3);
            Assert.DoesNotContain("Pastry Case", Player.Texts());
            Assert.True(Player.App.Input.CapturesMouse);
        }
        Player.Tap("L");
        Upgrade("3");
        Assert.Equal((50, "1001", ""), (The.Cash.currencyAmount, Shop.StarDigits, Window));

        Player.Tap("L");
        Player.Tap("1");
        Assert.Equal((50, "1001"), (The.Cash.currencyAmount, Shop.StarDigits));
        Assert.True(Player.Until(() => The.Player.State == SimulationPlayer.States.InOrderComputer, 3));
    }

    [Theory]
    [InlineData("1111")]
    [InlineData("2222")]
    public void GuestsKeepTheirTablesWhileTheRoomIsRenovated(string stars)
    {
        Own(stars, cash: 3000);
        var tables = Station.InChildren<ShopCafe>().Single().Tables.Select(table => table.Centre).ToList();
        Player.Tap("R");
        Assert.True(Shop.Busy);
        for (; Shop.Busy; Player.Step())
        {
            var standing = Shop.Node.Children.Where(look => look.Active).SelectMany(look => look.Children)
                .Where(piece => piece.Name.StartsWith("Table", StringComparison.Ordinal) && piece.Scale == Vector3.One).ToList();
            Assert.All(tables, table => Assert.Contains(standing, piece => Geometry.FlatDistance(piece.WorldPosition, table) < 0.6f));
        }
    }

    [Fact]
    public void ANewTableMovesThePlayerAndBoxesAside()
    {
        Own("", cash: 400);
        var table = Shop.Node.ToWorld(new(0, 0.28f, -2.4f));
        The.Player.playerScript.PlaceAt(table + new Vector3(0.3f, 0, 0.6f), 0); // between the table and the window
        var box = Station.Add(ProductBox.Make(Catalogue.Items[0]).Node.At(table));
        Upgrade();
        Assert.InRange(Geometry.FlatDistance(table, The.Player.Feet), 0.7f, 2);
        Assert.InRange(The.Player.Feet.Y, 0.2f, 0.4f);
        Assert.True(The.Station.place.Map.IsFree(box.WorldPosition, new(0.35f)), $"{box.WorldPosition - table}");
        box.Destroy(); // it would be in the way to the door
        Player.WalkTo(Shop.Gate);
        Assert.InRange(Geometry.FlatDistance(Shop.Gate, The.Player.Feet), 0, 1);
    }
}

using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Brings the game quickly into the state that a test needs.</summary>
static class Shortcuts
{
    /// <summary>Adds money without flying coins. The day's results don't count it.</summary>
    public static void AddCash(double dollars) => The.Cash.IncreaseCurrencyAndSave(dollars, "debug", showUI: false);

    public static void SetCash(double dollars) => AddCash(dollars - The.Cash.currencyAmount);

    public static void SetChips(float chips) => The.Chips.IncreaseCurrencyAndSave(chips - The.Chips.currencyAmount);
    public static void FillTanks() => The.Fuel.AddFuel(The.Fuel.fuelCapacity - The.Fuel.currentFuel);

    public static void Debug(string name) => Option(name).Run!();
    public static void Debug(string name, string value) => Option(name).Set!(value);
    static DebugOption Option(string name) => Startup.DebugOptions.Single(option => option.Name == name);

    /// <summary>
    /// Puts shoppers into the queue at the register. Each number is how many bags of chips one of them has. Nobody else comes while the
    /// shelves are empty.
    /// </summary>
    public static void LineUp(params int[] counts)
    {
        var shoppers = The.Customers;
        foreach (var count in counts)
        {
            var chips = Catalogue.Find(DeliveryItemType.ItemTypes.Chips)!;
            var goods = Enumerable.Range(0, count).Select(i => new Goods(DeliveryItemType.Make(chips).Get<DeliveryItemType>()!, 187 + i));
            var waiting = shoppers.marketCustomers.Count;
            shoppers.BringBack(waiting, [.. goods], The.Station.servicePoint.line.GetLinePosition(waiting + 1));
        }
    }

    /// <summary>Taps with a finger within one frame.</summary>
    public static void Tap(this Input input, Vector2 place)
    {
        input.Send(new(DeviceEventKind.PointerPressed) { PointerId = 0, Place = place });
        input.Send(new(DeviceEventKind.PointerReleased) { PointerId = 0, Place = place });
    }

    public static void UseThing(this Visitor player, Node thing)
    {
        player.Aim(thing.WorldPosition);
        player.Use();
        player.Wait(0.5);
    }

    /// <summary>Takes the player into the casino or out of it, from anywhere.</summary>
    public static void Travel(this Visitor player, bool exit)
    {
        CasinoSceneTravel.Travel(exit);
        player.Arrive(inside: !exit);
    }

    public static void Arrive(this Visitor player, bool inside)
    {
        Assert.True(player.Until(() => !PlayerVisit.IsTravelling, 10));
        Assert.Equal(inside, PlayerVisit.IsInside);
    }

    /// <summary>Ends the day and closes every window until the next morning.</summary>
    public static void SleepOneNight(this Visitor player)
    {
        player.Tap("N");
        Assert.True(player.Until(() => OnboardingModalScope.OpenViews.Contains("level_results"), 3));
        while (!The.Day.IsRunning || OnboardingModalScope.AnyModalOpen)
        {
            player.Wait(1);
            player.Tap("Escape");
        }
    }
}

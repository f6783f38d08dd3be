using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.DeliveryItemType.ItemTypes;

namespace Tollaven.Tests;

public sealed class CueTests : StationTest
{
    List<ServicePin> Pins => [.. Station.Below().OfType<ServicePin>().Where(pin => pin.IsVisible)];
    int Calls => Station.Below().OfType<ServicePin>().Count(pin => pin.Active);
    bool Grumbles => Player.App.Audio.Playing.Any(speaker => speaker.Recording.Name.StartsWith("grumble", StringComparison.Ordinal));

    [Fact]
    public void CustomerAtTheRegisterGetsAPinAndGrumblesUntilServed()
    {
        MarketArea.FillShelves();
        var register = The.Station.servicePoint;
        bool HasPin() => register.line.FirstCustomer is { } first && Pins.Exists(pin => pin.Caller!.Node == first.Node);
        Assert.True(Player.Until(HasPin, 120));
        Assert.False(Player.Until(() => Grumbles, 8.5));
        Assert.True(Player.Until(() => Grumbles, 20)); // a horn may sound first

        register.TryStaff(The.Day);
        Player.Wait(0.1);
        Assert.False(Grumbles);
        Player.Wait(1);
        Assert.False(HasPin());
    }

    [Fact]
    public void PinsNeverCoverEachOtherOrTheLaunchers()
    {
        MarketArea.FillShelves();
        Player.WalkTo(new(-24, 0, -36));
        Assert.True(Player.Until(() => Calls == 2, 120));
        for (var yaw = 0; yaw < 360; yaw += 30)
        {
            Player.Look(yaw, yaw % 60);
            Player.Wait(0.6);
            var (one, other, shop) = (Pins[0].OnScreen, Pins[^1].OnScreen, The.Hud.shop.OnScreen);
            Assert.False(Pins.Count == 2 && one.Overlaps(other) || one.Overlaps(shop) || other.Overlaps(shop), $"Looking to {yaw}");
            Assert.All([one, other], pin => Assert.True(new Rect(0, 0, Player.App.Size.X, Player.App.Size.Y).Contains(pin.Centre)));
            // If both are in the same direction, one pin shows how many there are.
            Assert.Equal(2, Pins.Sum(pin => pin.Below().OfType<Badge>().Single().Active ? 2 : 1));
            // Pins for things behind the player are at the edge of the screen.
            var middle = new Rect(0, 0, Player.App.Size.X, Player.App.Size.Y).Inside(new Edges(130, 135, 130, 178));
            Assert.DoesNotContain(Pins, pin =>
                Player.App.Look.Camera.ToScreen(pin.Caller!.Node.WorldPosition).Z < -3 && middle.Contains(pin.OnScreen.Centre));
        }
    }

    [Fact]
    public void LessonPointerStaysOnItsTargetWhileTheViewTurns()
    {
        var (sign, thing) = (The.Hud.itemPointer, The.Station.servicePoint.Node);
        Player.Aim(thing.WorldPosition);
        sign.SetItemTransformForTutorials(thing);
        Player.Step();

        Player.Look(The.Player.player.WorldRotation.Yaw() + 10, 0);
        Assert.Equal(Player.App.Look.Camera.ToScreen(thing.WorldPosition).X, sign.OnScreen.Centre.X, 1f);
    }

    [Fact]
    public void PinOfACarMarksTheNozzleAndThenTheFiller()
    {
        Player.WalkTo(Player.PlaceOf("pump-1-stand"));
        Assert.True(Player.Until(() => Pins.Count == 1, 60));
        var car = Pins[0].Caller!.Get<Car>()!;
        var (filler, nozzle) = (car.fuelPlace!, car.lastPump!.NozzleFor(car.fuelPlace!.type));
        bool IsOver(Node thing) => MathF.Abs(Pins[0].OnScreen.Centre.X - Player.App.Look.Camera.ToScreen(thing.WorldPosition).X) < 70;

        Player.Aim(filler.Node.WorldPosition);
        Player.Use();
        Player.Wait(0.3);
        Assert.Contains($"Take the {filler.type.ToString().ToLowerInvariant()} nozzle first.", Player.Texts());

        Player.Aim(nozzle.Node.WorldPosition);
        Assert.True(IsOver(nozzle.Node));
        // Using the collar of the hose takes the nozzle, too.
        Player.Aim(car.lastPump.Node.Part($"{filler.type} hose").WorldPosition);
        Player.Use();
        Assert.Same(nozzle, Nozzle.InPlayersHand);
        Player.Aim(filler.Node.WorldPosition);
        Assert.True(IsOver(filler.Node));
    }

    [Fact]
    public void PinsNeverCoverTheCustomerAtTheCounterAndDisappearDuringPayment()
    {
        MarketArea.FillShelves();
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Assert.True(Player.Until(() => Calls == 2, 120));
        Player.Aim(Player.PlaceOf("register"));
        Player.Use();
        Player.Wait(1);
        Assert.Equal(SimulationPlayer.States.InServicePoint, The.Player.State);
        var customer = The.Station.servicePoint.line.FirstCustomer!.Get<Waiting>()!;
        Assert.DoesNotContain(Pins, pin => pin.Opacity > 0 && pin.OnScreen.Overlaps(customer.OnScreen));
        Assert.Contains(Pins, pin => pin.Opacity > 0 && pin.Caller!.Get<Car>() != null);

        Assert.True(Player.Until(() =>
        {
            Player.Tap("E");
            return The.PaymentScreens.Open != null;
        }, 20));
        Player.Step();
        Assert.Empty(Pins);
    }

    [Fact]
    public void HudWarnsOfEmptyShelvesAndTanksUntilTheyAreFilled()
    {
        var fuel = The.Fuel;
        Player.Wait(0.5);
        Assert.DoesNotContain("OUT OF STOCK!", Player.Texts()); // there is a full box by the door
        Boxes.Single().ThrowToTrash(default);
        Player.Wait(0.5);
        Assert.Contains("OUT OF STOCK!", Player.Texts());
        MarketArea.FillShelves();
        fuel.AddFuel(-fuel.currentFuel);
        Player.Wait(1);
        Assert.DoesNotContain("OUT OF STOCK!", Player.Texts());
        Assert.Contains("OUT OF FUEL", Player.Texts());

        // The badge opens the fuel page of the shop, but only while the shop's own button works.
        var badge = Station.Below().OfType<FuelEmptyHudWarning>().Single();
        var hidden = The.Hud.clickableUIList.CloseClickableUIs();
        Player.Wait(0.5);
        badge.Click();
        Assert.False(OnboardingModalScope.AnyModalOpen);
        hidden.Dispose();
        Player.Wait(0.5);
        Player.Tap("Z");
        Player.Wait(0.5);
        Assert.Contains(Player.Texts(), text => text.Contains("25 L", StringComparison.Ordinal));

        Player.Tap("Tab");
        fuel.AddFuel(1);
        Player.Wait(0.5);
        Assert.DoesNotContain("OUT OF FUEL", Player.Texts());
    }

    [Theory]
    [InlineData(Chips, "delivery-bay", false)]
    [InlineData(Chips, "behind", true)]
    [InlineData(IceCream, "delivery-bay", true)] // there is no freezer yet
    [InlineData(Chips, null, false)] // ordered, but not delivered yet
    [InlineData(MotorOil, null, true)]
    public void OutOfStockWarningIgnoresGoodsThatFitNoShelf(DeliveryItemType.ItemTypes type, string? place, bool warns)
    {
        Boxes.Single().ThrowToTrash(default);
        var product = Catalogue.Find(type)!;
        if (place == null)
            The.Orders.orderManager.PlaceOrder(product);
        else
        {
            var box = ProductBox.Make(product);
            Station.Add(box.Node.At(place == "behind" ? new(-2, 0.5f, 5) : Player.PlaceOf(place)));
            box.Save();
        }
        Player.Wait(0.5);
        Assert.Equal(warns, Player.Texts().Contains("OUT OF STOCK!"));
    }

    [Theory]
    [InlineData(150, 1)] // behind the player, to the right
    [InlineData(-150, -1)]
    [InlineData(70, 1)]
    [InlineData(-70, -1)]
    public void PointerShowsTheShorterWayToTurn(float turn, int side)
    {
        var player = The.Player.player;
        var thing = Station.Add(new Node("Thing")
            .At(player.WorldPosition + Geometry.Turn(player.WorldRotation.Yaw() + turn).Forward() * 12));
        The.Hud.itemPointer.SetItemTransformForTutorials(thing);
        Player.Wait(0.1);
        var middle = Player.App.Size.X / 2;
        Assert.Equal(1, The.Hud.itemPointer.Opacity);
        Assert.True((The.Hud.itemPointer.OnScreen.Centre.X - middle) * side > middle / 2);
        Assert.False(The.Hud.itemPointer.OnScreen.Overlaps(The.Hud.shop.OnScreen));
    }
}

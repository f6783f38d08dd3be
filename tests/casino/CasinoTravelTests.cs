using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class CasinoTravelTests : StationTest
{
    static readonly Vector3 Outside = new(34, 0, 9.5f), Doorstep = new(44.7f, 0, 9.5f);

    static Vector3 Feet => The.Player.Feet;

    void WalkUpToTheDoor()
    {
        The.Player.playerScript.PlaceAt(Outside, 90);
        Player.Wait(0.2);
        Player.Hold("W", 0.9);
    }

    void AssertBackAtTheStation(Vector3 place)
    {
        Assert.True(Vector3.Distance(place, Feet) < 0.1f, $"The player is at {Feet}.");
        Assert.Equal((Vector3.One, 52, The.Station.place), (The.Player.player.Scale, Player.App.Look.Camera.Angle, Place.Current));
        Assert.DoesNotContain(Player.App.World.Scenes, scene => scene.Name == CasinoSceneTravel.SceneName);
        Assert.DoesNotContain(Player.App.Assets.Files, file => file.Contains("models/casino/") && Player.App.Assets.IsInMemory(file));
        Assert.True(Player.App.Look.ShowsWorld && CasinoSceneTravel.CanTravel(exit: false));
        var before = StationSimulationTime.Now;
        Player.Wait(0.5);
        Assert.True(StationSimulationTime.Now > before);
    }

    [Fact]
    public void ThePlayerWalksInAndOutAndNeitherDoorSendsThemStraightBack()
    {
        WalkUpToTheDoor();
        Player.Arrive(inside: true);
        Player.Wait(2);
        Assert.Equal((true, 44), (PlayerVisit.IsInside, Player.App.Look.Camera.Angle));
        Assert.Equal(Sounds.casinoMusic, The.Sound.music);
        Assert.Equal(1.53f, Player.App.Look.Camera.Place.Y, 0.02f);
        Assert.False(The.Hud.fuel.IsVisible);

        var arrival = Feet;
        Player.WalkTo(Place.Current!.Node.ToWorld(new(-15, 0, 4.8f)));
        Assert.False(PlayerVisit.IsTravelling);
        Player.WalkTo(Place.Current.Node.ToWorld(new(0, 0, 6)));
        Player.Aim(arrival + new Vector3(0, 1.5f, 0));
        Player.Hold("W", 1);
        Player.Arrive(inside: false);
        Player.Wait(2);
        AssertBackAtTheStation(Doorstep);
        Assert.Equal(-90, The.Player.player.WorldRotation.Yaw(), 0.1f);
        Assert.True(The.Hud.fuel.IsVisible);
        Assert.Equal(Sounds.backgroundMusics[0], The.Sound.music);

        Player.Look(90, 0);
        Player.Use();
        Player.Arrive(inside: true);
    }

    [Theory]
    [InlineData(CasinoIntro.StoryState.Unavailable, false)]
    [InlineData(CasinoIntro.StoryState.Invitation, true)]
    public void BeforeTheFirstVisitNobodyWalksInByAccident(CasinoIntro.StoryState story, bool opens)
    {
        CasinoIntro.State = story;
        WalkUpToTheDoor();
        Assert.False(PlayerVisit.IsVisiting);
        Player.Use();
        Player.Arrive(inside: opens);
    }

    [Fact]
    public void TheDoorOnlyLetsPlayersInWhoLookAtIt()
    {
        The.Player.playerScript.PlaceAt(Outside, 0);
        Player.Wait(0.2);
        The.Player.playerScript.PlaceAt(new(40, 0, 9.5f), 0);
        Player.Wait(1);
        Assert.False(PlayerVisit.IsVisiting);
        Player.Look(90, 0);
        Player.Wait(0.2);
        Player.Arrive(inside: true);
    }

    [Fact]
    public void BoxesCannotBeTakenIntoTheCasino()
    {
        Boxes[0].Get<InteractableObject>()!.Interact();
        Player.Wait(1);
        WalkUpToTheDoor();
        Assert.Equal("Put down the item before entering or leaving the casino.", The.Toasts.Shown);
        Player.Use();
        Assert.False(PlayerVisit.IsVisiting);
    }

    [Fact]
    public void PlayersCanComeBackForABoxThatTheyPutDownAtTheDoor()
    {
        var box = Boxes[0];
        box.Get<InteractableObject>()!.Interact();
        Player.Wait(1);
        WalkUpToTheDoor();
        Player.Tap("Q");
        Player.Wait(1);
        The.Player.playerScript.PlaceAt(Outside, 90);
        Player.Wait(0.2);
        Player.WalkTo(box.Node.WorldPosition, 1.2f);
        Player.Look(90, 0);
        Player.Wait(0.5);
        Assert.False(PlayerVisit.IsVisiting);

        Player.WalkTo(Doorstep);
        Player.Look(90, 0);
        Player.Hold("W", 0.5);
        Player.Arrive(inside: true);
    }

    [Fact]
    public void TheStationIsPausedDuringAVisit()
    {
        Player.LetItGetBusy();
        var boxes = Boxes.Count;
        The.Orders.orderManager.PlaceOrder(Catalogue.Find(DeliveryItemType.ItemTypes.Chips)!);
        CasinoSceneTravel.Travel(exit: false);
        Player.Step();
        Player.Step();
        var (people, cars) = (The.Station.place.Map.People.OfType<Walker>().ToList(), The.Traffic.Cars.ToList());
        Assert.True(people.Count > 2 && cars.Count > 2);
        string Moment() => string.Join(' ', [The.Day.CurrentGameHour, StationSimulationTime.Now, The.Cash.currencyAmount,
            .. people.Select(person => person.Node.WorldPosition), .. cars.Select(car => car.Node.WorldPosition)]);
        var left = Moment();
        Player.Arrive(inside: true);
        Player.Wait(45);
        Player.Travel(exit: true);
        Assert.Equal(left, Moment());
        Player.Wait(3);
        Assert.NotEqual(left, Moment());
        Assert.True(Player.Until(() => Boxes.Count == boxes + 1, 60));
    }

    [Fact]
    public void TheDayCannotBeEndedFromInside()
    {
        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => The.Day.dayPart == DayNightCycle.DayParts.End, 10));
        Waiting.All([]).ForEach(waiting => waiting.SendHome());
        Player.Travel(exit: false);
        Player.Tap("N");
        Player.Wait(3);
        Assert.Equal((1, ""), (The.Day.day, Window));
    }

    [Fact]
    public void ThePlayerComesOutNextToAnObstacleInFrontOfTheDoor()
    {
        var post = Station.Add(new Node("Post").At(Doorstep + new Vector3(0, 1, -0.3f)));
        post.Add(new BoxCollider(new(0.2f, 2, 0.2f)));
        Player.Travel(exit: false);
        Player.Travel(exit: true);
        AssertBackAtTheStation(Doorstep + new Vector3(0, 0, 0.55f));

        post.Scale = new(15, 1, 25);
        The.Player.playerScript.PlaceAt(Outside, 90);
        Player.Travel(exit: false);
        Player.Travel(exit: true);
        AssertBackAtTheStation(Outside);
    }

    [Fact]
    public void AnInterruptedExitEndsInFrontOfTheDoor()
    {
        Player.Travel(exit: false);
        CasinoSceneTravel.Travel(exit: true);
        Assert.True(Player.Until(() => !PlayerVisit.IsInside, 5));
        var travel = The.CasinoTravel.Node;
        travel.Active = false;
        travel.Active = true;
        AssertBackAtTheStation(Doorstep);
    }

    [Fact]
    public void ThePlayerStaysOutsideIfTheCasinoFailsToLoad()
    {
        static IEnumerable<float> Broken(Scene scene) => CasinoScene.Build(scene)
            .Select(share => share < 0.7f ? share : throw new InvalidDataException("A model is damaged."));
        The.CasinoTravel.Node.Destroy();
        Station.Add(new Node("Travel")).Add(new CasinoSceneTravel(Broken));
        var place = Feet;
        CasinoSceneTravel.Travel(exit: false);
        Player.Arrive(inside: false);
        Assert.Equal("Casino could not be opened. Please try again.", The.Toasts.Shown);
        AssertBackAtTheStation(place);
        Assert.Equal(2, Player.App.Log.Errors.Count());
        Player.LosePower().EarlierErrors.Clear();
    }

    [Fact]
    public void NoVisitIsKeptInMemory()
    {
        List<WeakReference> visits = [];
        for (var i = 0; i < 4; i++)
            Visit(visits);
        Player.Wait(2);
        GC.Collect();
        Assert.DoesNotContain(visits, visit => visit.IsAlive);
    }

    void Visit(List<WeakReference> visits)
    {
        Player.Travel(exit: false);
        visits.AddRange([new(Place.Current!.Scene), new(Player.App.Assets.Model("casino/casino_room").Meshes.First().Mesh)]);
        Player.Wait(5);
        Player.Travel(exit: true);
    }

    [Fact]
    public void AfterAPowerCutInsideThePlayerIsAtTheStationWithTheirChips()
    {
        Player.Travel(exit: false);
        The.Chips.IncreaseCurrencyAndSave(1200);
        Player.LosePower();
        Assert.Equal(("station", 1200), (CasinoSceneTravel.Whereabouts, The.Chips.currencyAmount));
        Player.Travel(exit: false);
        Startup.Restart();
        Player.Step();
        Player.WaitForStation();
        Player.Travel(exit: false);
    }

    [Fact]
    public void ARoomThatCannotBeSeenIsNotDrawn()
    {
        Player.Travel(exit: false);
        var room = Place.Current!.Node;
        bool Drawn(string part) => Player.App.Look.Meshes.Contains(room.Part(part).Get<MeshView>());
        foreach (var (x, looksWest, hall, salon) in ((float, bool, bool, bool)[])
            [(-3, false, true, false), (-3, true, true, true), (-13, false, true, true), (-13, true, false, true)])
        {
            Player.Hover(room.ToWorld(new(x, 0, 7)), looksWest ? 90 : 270, 0); // the casino's root node is rotated by 180 degrees
            Assert.Equal((hall, hall, salon), (Drawn("Hall floor"), Drawn("slot-east-1"), Drawn("Salon floor")));
        }
    }
}

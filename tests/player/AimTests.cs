using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class AimTests : StationTest
{
    /// <summary>A little box in the air that counts how often it is used.</summary>
    sealed class Trinket : InteractableObject
    {
        public int Uses, Releases;
        public override bool ConditionForFrame => true;
        public override bool AnswersTaps => true;
        public override void Interact() => Uses++;
        public override void ButtonReleased() => Releases++;
    }

    /// <summary>Makes things side by side in the sky, where no passer-by gets in the way. The player looks at the middle one.</summary>
    Trinket[] Row(int count, float width, float distance)
    {
        Player.Look(0, -50);
        var eye = The.Player.playerCamera;
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            var box = new Node($"Trinket {i}") { new BoxCollider(new(width - 0.01f)), new Trinket() };
            box.Position = eye.WorldPosition + eye.Forward * distance + eye.Right * ((i - count / 2) * width);
            return Station.Add(box).Get<Trinket>()!;
        })];
    }

    InteractableObject? Target => The.Player.rayController.interactableObjectLooking;

    [Theory]
    [InlineData(1.5f, 0.1f)]
    [InlineData(9.5f, 0.2f)]
    public void OnlyTheThingInTheMiddleOfTheScreenIsUsedAndOnlyOnce(float distance, float width)
    {
        var row = Row(5, width, distance);
        for (var i = 0; i < row.Length; i++)
        {
            foreach (var side in (float[])[-0.35f, 0, 0.35f])
            {
                Player.Aim(row[i].Node.WorldPosition + new Vector3(side * width, 0, 0));
                Assert.Same(row[i], Target);
                Assert.Equal([row[i]], row.Where(each => each.IsFramed));
            }
            Player.Use();
            Player.Tap("E");
        }
        Assert.All(row, each => Assert.Equal((2, 2), (each.Uses, each.Releases)));

        Player.Look(180, -50);
        Assert.DoesNotContain(row, each => each.IsFramed);
    }

    [Fact]
    public void SmallThingCanBeAimedAtWithAimHelpButNotThroughAWall()
    {
        var thing = Row(1, 0.1f, 5)[0];
        var eye = The.Player.playerCamera;
        Player.Aim(thing.Node.WorldPosition + eye.Right * 0.4f);
        Assert.Null(Target);
        thing.Add(new AimHelp(thing, 0.6f, 6));
        Player.Step();
        Assert.Same(thing, Target);

        var wall = Station.Add(new Node("Wall") { new BoxCollider(new(2)) }.At(eye.WorldPosition + eye.Forward * 2.5f));
        Player.Step();
        Assert.Null(Target);
        wall.Destroy();
        Player.Aim(thing.Node.WorldPosition + eye.Right * 0.8f);
        Assert.Null(Target);
    }

    [Fact]
    public void ProductGoesOntoTheLowBoardThatThePlayerAimsAtFromCloseUp()
    {
        var cabinet = Station.Part("shelf 0").Get<Cabinet>()!;
        var box = ActiveSet<ProductBox>.First(box => cabinet.orderItemDatasForShelves.Contains(box.data))!;
        Player.WalkTo(box.Node.WorldPosition, near: 1.5f);
        Player.Aim(Player.PlaceOf(box.Node.Name));
        Player.Use();
        Player.Wait(1);

        Player.WalkTo(cabinet.Node.WorldPosition + cabinet.Node.Forward * 1.2f, near: 0.2f);
        Player.Aim(cabinet.shelves[0].Node.ToWorld(new(0.3f, 0.1f, 0.1f)));
        Player.Use();
        Player.Wait(1);
        Assert.Equal([1, 0, 0, 0], cabinet.shelves.Select(shelf => shelf.Count));
    }

    [Fact]
    public void FreeCursorUsesThingsAndTurnsTheViewUntilAClickCapturesIt()
    {
        var row = Row(3, 0.5f, 3);
        var (beside, sky) = (Player.App.Look.Camera.ToScreen(row[2].Node.WorldPosition), Player.App.Size / 2 + new Vector2(0, 200));
        foreach (var place in (Vector2[])[Player.App.Size / 2, new(beside.X, beside.Y), sky])
        {
            Player.Tap("Escape");
            Assert.False(Player.App.Input.CapturesMouse);
            Player.Click(place);
            Assert.True(Player.App.Input.CapturesMouse);
        }
        Assert.Equal([0, 1, 1], row.Select(each => each.Uses));

        Player.Tap("Escape");
        Player.Drag(sky, sky + new Vector2(200, 0));
        Player.Wait(0.5);
        Assert.InRange(The.Player.player.WorldRotation.Yaw(), 30, 90);
        Assert.False(Player.App.Input.CapturesMouse);
        Assert.Equal([0, 1, 1], row.Select(each => each.Uses));
    }

    [Fact]
    public void OpenWindowEndsAPressAndNothingBehindItCanBeUsed()
    {
        var thing = Row(1, 0.5f, 3)[0];
        Player.Press("E");
        Player.Step();
        var window = Station.Add(new StationWindow("test", "Settings", new(600, 400)));
        window.Open();
        Player.Step();
        Assert.Equal((1, 1), (thing.Uses, thing.Releases));
        Assert.Null(Target);
        Player.Release("E");
        Player.Tap("E");
        Player.Click(new(5, 300));
        Assert.Equal(1, thing.Uses);

        Player.Tap("Escape");
        Assert.Same(thing, Target);
        Player.Use();
        Assert.Equal(2, thing.Uses);
    }

    [Fact]
    public void FingerTapsAThingOnceAndADragOverItTurnsTheView()
    {
        var thing = Row(3, 0.5f, 3)[2];
        var place = Player.App.Look.Camera.ToScreen(thing.Node.WorldPosition);
        var finger = new Vector2(place.X, place.Y);
        Player.App.Input.Tap(finger);
        Player.Wait(0.1);
        Assert.Equal(1, thing.Uses);

        var press = new DeviceEvent(DeviceEventKind.PointerPressed) { PointerId = 0, Place = finger };
        Player.App.Input.Send(press);
        Player.Step();
        Player.App.Input.Send(press with { Kind = DeviceEventKind.PointerMoved, Place = finger - new Vector2(100, 0) });
        Player.Step();
        Player.App.Input.Send(press with { Kind = DeviceEventKind.PointerReleased, Place = finger - new Vector2(100, 0) });
        Player.Wait(0.5);
        Assert.Equal(1, thing.Uses);
        Assert.InRange(The.Player.player.WorldRotation.Yaw(), -60, -15);
    }

    [Fact]
    public void DirtKeepsItsProgressPaysOnceAndComesBackTheNextDay()
    {
        var cash = The.Cash.currencyAmount;
        Player.WalkTo(Player.PlaceOf("dirt-1") + new Vector3(2, 0, -1.5f));
        Player.Aim(Player.PlaceOf("dirt-1"));
        Player.Use(hold: 1.2);

        // Scrubbing stops when the player looks away, even if they still hold the button.
        Player.Press("E");
        Player.Wait(0.2);
        Player.Look(0, -40);
        Player.Wait(2);
        Player.Release("E");
        Assert.Equal(cash, The.Cash.currencyAmount);

        Player.Aim(Player.PlaceOf("dirt-1"));
        Player.Use(hold: 0.7);
        Assert.Null(Target);
        Player.Use(hold: 3);
        Assert.Equal(cash + 1, The.Cash.currencyAmount);

        Player.LosePower();
        Assert.Equal(cash + 1, The.Cash.currencyAmount);
        Assert.False(DirtAt("dirt-1").ConditionForFrame);
        Dirt.ResetAll();
        Assert.True(DirtAt("dirt-1").ConditionForFrame);

        // Four levels of speed take 1.2 of the 2 seconds off.
        Player.App.Store.Set("CleaningSpeedUpgrade", 4);
        Player.WalkTo(Player.PlaceOf("dirt-1") + new Vector3(2, 0, -1.5f));
        Player.Aim(Player.PlaceOf("dirt-1"));
        Player.Use(hold: 0.9);
        Assert.Equal(cash + 2, The.Cash.currencyAmount);
    }

    Dirt DirtAt(string name) => Station.Part(name).Get<Dirt>()!;
}

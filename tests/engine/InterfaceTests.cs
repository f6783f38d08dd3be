using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class InterfaceTests : EngineTest
{
    readonly Canvas canvas;

    public InterfaceTests() => canvas = scene.Add(new Canvas { Reference = new(1280, 720) });

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(960, 540)]
    [InlineData(3440, 1440)]
    [InlineData(800, 1000)]
    public void ElementsStayAtTheirAnchorsInEveryWindowSize(int width, int height)
    {
        using var app = App.WithoutWindow(Path.Combine(this.app.Folder, "other"), size: new(width, height));
        var scene = app.World.Add(new Scene("Test"));
        scene.Open();
        var canvas = scene.Add(new Canvas { Reference = new(1280, 720) });
        var gear = canvas.Add(new Element { Anchor = Anchor.TopRight, Size = new(58, 61), Offset = new(-34, 16) });
        var window = canvas.Add(new Element { Anchor = Anchor.Centre, Size = new(400, 300) });
        var curtain = canvas.Add(new Element());
        app.Step(0.1);

        var unit = canvas.PixelsPerUnit;
        Assert.Equal(MathF.Sqrt(width / 1280f * height / 720f), unit, 4);
        Assert.Equal(width - 34 * unit, gear.OnScreen.Right, 2);
        Assert.Equal(16 * unit, gear.OnScreen.Y, 2);
        Assert.Equal(0, Vector2.Distance(new(width / 2f, height / 2f), window.OnScreen.Centre), 2);
        Assert.Equal(0, Vector2.Distance(new(width, height), curtain.OnScreen.Size), 2);
    }

    [Fact]
    public void StacksFitTheirContentAndGiveFreeSpaceToGrowingChildren()
    {
        Element title, list, row;
        var window = canvas.Add(new Column
        {
            Size = new(300, 400),
            Padding = 10,
            Gap = 5,
            Content =
            {
                (title = new Element { Height = 60 }),
                (list = new Element { Grow = 1 }),
                (row = new Row { Gap = 4, Content = { new Element { Size = new(30, 20) }, new Element { Size = new(50, 40) } } }),
                new Element { Size = new(10, 10), Active = false },
            },
        });
        app.Step(0.1);
        Assert.Equal(new(10, 10, 280, 60), title.Bounds);
        Assert.Equal(new(10, 75, 280, 270), list.Bounds);
        Assert.Equal(40, row.Bounds.Height);
        Assert.Equal(new(0, 10, 30, 20), ((Element)row.Children[0]).Bounds);
        Assert.Equal(390, row.Bounds.Bottom);
        Assert.Equal(new(84, 40), row.Fit(1000));
        Assert.Equal(300, window.Bounds.Width);
    }

    sealed class Listener(List<string> events, string name) : Component
    {
        protected override bool PointerPressed(Pointer pointer)
        {
            events.Add(name);
            return true;
        }

        protected override void PointerReleased(Pointer pointer) => events.Add($"{name} {(pointer.WasCancelled ? "lost" : "free")}");
    }

    [Fact]
    public void PressGoesToTheControlThenToTheWorldThenToTheZone()
    {
        var events = new List<string>();
        var look = canvas.Add(new Element { Hit = Hit.Zone });
        look.Add(new Listener(events, "look"));
        scene.Add(new Node("Eye")).Add(new View());
        var price = scene.Add(new Node("PriceTag").At(new(0, 0, 5)));
        price.Add(new BoxCollider(new(20, 20, 1)));
        price.Add(new Listener(events, "price tag"));
        var panel = canvas.Add(new Element { Size = new(200, 200), Hit = Hit.Shield });
        panel.Add(new Button(() => events.Add("button")) { Size = new(50, 50) });
        app.Step(0.1);

        void Tap(float x, float y)
        {
            events.Clear();
            app.Input.Tap(new(x, y));
            app.Step(0.1);
        }

        Tap(25, 25);
        Assert.Equal(["button"], events);
        Tap(150, 150); // the panel stops pointers even where it is empty
        Assert.Empty(events);
        Tap(600, 300);
        Assert.Equal(["price tag", "price tag free"], events);
        price.Position = new(0, 0, -5); // behind the player
        Tap(600, 300);
        Assert.Equal(["look", "look free"], events);

        // A canvas with a higher level is on top, even if it comes first in the tree. But pointers pass through a transparent one.
        var cover = canvas.Add(new Canvas { Level = 5, Content = { new Element { Hit = Hit.Shield } } });
        cover.Order = 0;
        Tap(25, 25);
        Assert.Empty(events);
        cover.Opacity = 0;
        Tap(25, 25);
        Assert.Equal(["button"], events);
        panel.Disabled = true;
        Tap(25, 25);
        Assert.Empty(events);
    }

    [Fact]
    public void LosingTheFocusReleasesPointersAndKeys()
    {
        var events = new List<string>();
        canvas.Add(new Element { Hit = Hit.Zone }).Add(new Listener(events, "scrub"));
        app.Input.Send(new(DeviceEventKind.PointerPressed) { PointerId = 0, Place = new(300, 300) });
        app.Input.Send(new(DeviceEventKind.KeyPressed) { Key = "W" });
        app.Step(0.1);
        Assert.Equal(new(0, 1), app.Input.Move);
        app.SetFocus(focus: false);
        Assert.Equal(["scrub", "scrub lost"], events);
        Assert.Equal(Vector2.Zero, app.Input.Move);
        app.SetFocus(focus: true);
        app.Step(0.1);
        Assert.Equal(2, events.Count);
    }

    [Theory]
    [InlineData(95, "left")]
    [InlineData(149, "left")] // also in the margin of the right one, which is on top
    [InlineData(154, "left")]
    [InlineData(156, "right")]
    [InlineData(230, "")]
    public void NearMissGoesToTheNearerButton(float x, string expected)
    {
        var clicked = "";
        canvas.Add(new Button(() => clicked = "left") { Offset = new(100, 0), Size = new(50), HitMargin = 14 });
        canvas.Add(new Button(() => clicked = "right") { Offset = new(160, 0), Size = new(50), HitMargin = 14 });
        app.Input.Tap(new(x, 25));
        app.Step(0.1);
        Assert.Equal(expected, clicked);
    }

    [Fact]
    public void DraggingAButtonInAListScrollsTheListAndDoesNotClick()
    {
        var clicks = 0;
        var list = canvas.Add(new Scroll { Size = new(200, 200) });
        for (var i = 0; i < 10; i++)
            list.Content.Add(new Button(() => clicks++) { Height = 50 });
        app.Step(0.1);

        void Finger(DeviceEventKind kind, float y)
        {
            app.Input.Send(new(kind) { PointerId = 0, Place = new(100, y) });
            app.Step(0.02);
        }

        Finger(DeviceEventKind.PointerPressed, 160);
        Finger(DeviceEventKind.PointerMoved, 157); // with such a small movement, it is still a click
        Finger(DeviceEventKind.PointerReleased, 157);
        Assert.Equal(1, clicks);

        Finger(DeviceEventKind.PointerPressed, 160);
        Finger(DeviceEventKind.PointerMoved, 130);
        Finger(DeviceEventKind.PointerMoved, 100);
        Assert.Equal(60, list.Moved, 1);
        Finger(DeviceEventKind.PointerReleased, 100);
        Assert.Equal(1, clicks);
        for (var i = 0; i < 100; i++)
            app.Step(0.02);
        Assert.InRange(list.Moved, 100, 300); // the list slides on

        list.Show((Element)list.Content.Children[0]);
        Assert.Equal(0, list.Moved);
    }

    [Fact]
    public void CapturedMouseLooksAroundUntilACursorIsNeeded()
    {
        var clicks = 0;
        canvas.Add(new Button(() => clicks++) { Size = new(50, 50) });
        void Click()
        {
            app.Input.Send(new(DeviceEventKind.PointerPressed) { Place = new(20, 20), Button = 1 });
            app.Input.Send(new(DeviceEventKind.PointerReleased) { Place = new(20, 20), Button = 1 });
            app.Step(0.1);
        }

        app.Input.Send(new(DeviceEventKind.PointerMoved) { Moved = new(5, -3) });
        Click();
        Assert.Equal(new(5, -3), app.Input.Look);
        Assert.Equal(0, clicks);
        using (app.Input.FreeCursor())
            Click();
        Assert.Equal(1, clicks);
        Assert.True(app.Input.CapturesMouse);
    }
}

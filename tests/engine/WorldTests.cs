using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class WorldTests : EngineTest
{
    readonly List<string> events = [];

    sealed class Recorder(List<string> events, string name) : Component
    {
        protected override void Created() => events.Add($"{name} created");
        protected override void Enabled() => events.Add($"{name} enabled");
        protected override void Started() => events.Add($"{name} started");
        protected override void Disabled() => events.Add($"{name} disabled");
        protected override void Destroyed() => events.Add($"{name} destroyed");
    }

    sealed class DestroysItself : Component
    {
        protected override void Created() => Node.Destroy();
    }

    [Fact]
    public void NodeThatDestroysItselfInCreatedDoesNotStopItsSibling()
    {
        var town = new Node("Town") { new Node("Lot") { new DestroysItself() }, new Node("Canopy") { new Recorder(events, "canopy") } };
        scene.Add(town);
        Assert.Equal(["canopy created", "canopy enabled"], events);
    }

    [Fact]
    public void HooksRunFromTheTopDownAndCreatedComesBeforeEnabled()
    {
        var branch = new Node("Shop") { new Node("Shelf"), new Node("Attic") { Active = false } };
        branch.Add(new Recorder(events, "shop"));
        branch.Part("Shelf").Add(new Recorder(events, "shelf"));
        branch.Part("Attic").Add(new Recorder(events, "attic"));
        Assert.Empty(events);

        scene.Add(branch);
        Assert.Equal(["shop created", "shelf created", "shop enabled", "shelf enabled"], events);

        events.Clear();
        app.Step(0.1);
        branch.Part("Attic").Active = true;
        branch.Destroy();
        Assert.Equal(
            ["shop started", "shelf started", "attic created", "attic enabled", "shop disabled", "shelf disabled", "attic disabled",
                "shop destroyed", "shelf destroyed", "attic destroyed"], events);
        Assert.Null(branch.Alive());
    }

    [Fact]
    public void ErrorForAMissingPartListsTheExistingOnes()
    {
        var register = new Node("Register") { new Node("Till") { new Node("Drawer"), new Node("Screen") }, new Node("Screen") };
        Assert.Equal("Register/Till/Drawer", register.Part("Drawer").Path);
        Assert.Equal("Register/Screen", register.Part("Screen").Path);

        var error = Assert.Throws<ArgumentException>(() => register.Part("Drawr"));
        Assert.Equal("Register has no part \"Drawr\"; it has Till, Drawer, Screen.", error.Message);
    }

    sealed class Faulty(List<string> events) : Component
    {
        protected override void Update()
        {
            events.Add("tried");
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void ErrorInOneComponentIsLoggedAndTheOthersGoOn()
    {
        scene.Add(new Node("Bad")).Add(new Faulty(events));
        var good = 0;
        scene.Every(0.1, () => good++);
        app.Step(0.1);
        app.Step(0.1);
        Assert.Equal(2, events.Count);
        Assert.Equal(2, good);
        expectsErrors = true;
        Assert.All(app.Log.Errors, error => Assert.Contains("Test/Bad Faulty.Update", error));
    }

    sealed class DestroysItsNode : Component
    {
        public int Calls { get; private set; }

        protected override void Destroyed()
        {
            Calls++;
            Node.Destroy();
        }
    }

    sealed class CallsItsBase(List<string> events) : Component
    {
        protected override void Update()
        {
            base.Update();
            events.Add("update");
        }

        protected override void LateUpdate()
        {
            base.LateUpdate();
            events.Add("late update");
        }

        protected override void AfterLayout()
        {
            base.AfterLayout();
            events.Add("after layout");
        }
    }

    [Fact]
    public void ComponentThatCallsItsBaseIsStillUpdatedInEveryFrame()
    {
        scene.Add(new Node("Pump")).Add(new CallsItsBase(events));
        string[] frame = ["update", "late update", "after layout"];
        for (var i = 0; i < 3; i++)
        {
            events.Clear();
            app.Step(0.1);
            Assert.Equal(frame, events);
        }
    }

    [Fact]
    public void DestroyedHookMayDestroyItsNode()
    {
        var node = scene.Add(new Node("Pump"));
        var component = node.Add(new DestroysItsNode());
        component.Destroy();
        Assert.True(node.IsDestroyed);
        Assert.Equal(1, component.Calls);
    }

    IEnumerator<Wait> Day()
    {
        events.Add("morning");
        try
        {
            yield return Wait.For(Lunch());
            events.Add("evening");
        }
        finally
        {
            events.Add("lights out");
        }
    }

    IEnumerator<Wait> Lunch()
    {
        try
        {
            yield return Wait.Seconds(1);
            events.Add("eaten");
        }
        finally
        {
            events.Add("table cleared");
        }
    }

    [Fact]
    public void RoutineRunsItsStepsInOrderAndCleansUpInnermostFirst()
    {
        var cook = scene.Add(new Node("Cook"));
        cook.Run(Day());
        Assert.Equal(["morning"], events);
        for (var i = 0; i < 12; i++)
            app.Step(0.1);
        Assert.Equal(["morning", "eaten", "table cleared", "evening", "lights out"], events);

        events.Clear();
        cook.Run(Day());
        cook.Active = false;
        Assert.Equal(["morning", "table cleared", "lights out"], events);
    }

    [Fact]
    public void DelaysAndTweensStopWhileTheirClockIsPaused()
    {
        var station = app.Game.Child();
        var pump = scene.Add(new Node("Pump") { Clock = station });
        var ticks = 0;
        pump.Every(0.1, () => ticks++);
        pump.MoveTo(new Vector3(10, 0, 0), 1).Ease(Ease.Linear);
        app.Step(0.1);
        station.Paused = true;
        for (var i = 0; i < 10; i++)
            app.Step(0.1);
        Assert.Equal(1, ticks);
        Assert.Equal(1, pump.Position.X, 3);
    }

    [Fact]
    public void PickUpToKeepsThePositionInTheWorld()
    {
        var table = scene.Add(new Node("Table").At(new(5, 1, 5), yaw: 90));
        var box = scene.Add(new Node("Box").At(new(6, 1, 5), yaw: 30));
        box.PickUpTo(table);
        Assert.Equal(0, Vector3.Distance(new(6, 1, 5), box.WorldPosition), 4);
        Assert.Equal(0, Vector3.Distance(new(0, 0, 1), box.Position), 4);
        Assert.Equal(30, box.WorldRotation.Yaw(), 3);
        table.Position = new(0, 0, 0);
        Assert.Equal(0, Vector3.Distance(new(1, 0, 0), box.WorldPosition), 4);
    }
}

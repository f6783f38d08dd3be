using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class WorldTests : EngineTest
{
    readonly List<string> told = [];

    sealed class Diary(List<string> told, string name) : Component
    {
        protected override void Created() => told.Add($"{name} created");
        protected override void Enabled() => told.Add($"{name} enabled");
        protected override void Started() => told.Add($"{name} started");
        protected override void Disabled() => told.Add($"{name} disabled");
        protected override void Destroyed() => told.Add($"{name} destroyed");
    }

    sealed class Leaving : Component
    {
        protected override void Created() => Node.Destroy();
    }

    [Fact]
    public void WhoDestroysHimselfOnWakingLeavesHisNeighbourAwake()
    {
        var town = new Node("Town") { new Node("Lot") { new Leaving() }, new Node("Canopy") { new Diary(told, "canopy") } };
        scene.Add(town);
        Assert.Equal(["canopy created", "canopy enabled"], told);
    }

    [Fact]
    public void BranchWakesFromTheTopDownAndAllIsCreatedBeforeAnythingIsEnabled()
    {
        var branch = new Node("Shop") { new Node("Shelf"), new Node("Attic") { Active = false } };
        branch.Add(new Diary(told, "shop"));
        branch.Part("Shelf").Add(new Diary(told, "shelf"));
        branch.Part("Attic").Add(new Diary(told, "attic"));
        Assert.Empty(told);

        scene.Add(branch);
        Assert.Equal(["shop created", "shelf created", "shop enabled", "shelf enabled"], told);

        told.Clear();
        app.Step(0.1);
        branch.Part("Attic").Active = true;
        branch.Destroy();
        Assert.Equal(
            ["shop started", "shelf started", "attic created", "attic enabled", "shop disabled", "shelf disabled", "attic disabled",
                "shop destroyed", "shelf destroyed", "attic destroyed"], told);
        Assert.Null(branch.Alive());
    }

    [Fact]
    public void MisspeltPartIsToldWithAllThatAreThere()
    {
        var register = new Node("Register") { new Node("Till") { new Node("Drawer"), new Node("Screen") }, new Node("Screen") };
        Assert.Equal("Register/Till/Drawer", register.Part("Drawer").Path);
        Assert.Equal("Register/Screen", register.Part("Screen").Path);

        var fault = Assert.Throws<ArgumentException>(() => register.Part("Drawr"));
        Assert.Equal("Register has no part \"Drawr\"; it has Till, Drawer, Screen.", fault.Message);
    }

    sealed class Faulty(List<string> told) : Component
    {
        protected override void Update()
        {
            told.Add("tried");
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void OneComponentsFaultIsLoggedAndTheOthersGoOn()
    {
        scene.Add(new Node("Bad")).Add(new Faulty(told));
        var good = 0;
        scene.Every(0.1, () => good++);
        app.Step(0.1);
        app.Step(0.1);
        Assert.Equal(2, told.Count);
        Assert.Equal(2, good);
        expectsErrors = true;
        Assert.All(app.Log.Errors, error => Assert.Contains("Test/Bad Faulty.Update", error));
    }

    sealed class Polite(List<string> told) : Component
    {
        protected override void Update()
        {
            base.Update();
            told.Add("update");
        }

        protected override void LateUpdate()
        {
            base.LateUpdate();
            told.Add("late update");
        }

        protected override void AfterLayout()
        {
            base.AfterLayout();
            told.Add("after layout");
        }
    }

    [Fact]
    public void ComponentThatCallsItsBaseIsStillUpdatedInEveryFrame()
    {
        scene.Add(new Node("Pump")).Add(new Polite(told));
        string[] frame = ["update", "late update", "after layout"];
        for (var i = 0; i < 3; i++)
        {
            told.Clear();
            app.Step(0.1);
            Assert.Equal(frame, told);
        }
    }

    IEnumerator<Wait> Day()
    {
        told.Add("morning");
        try
        {
            yield return Wait.For(Lunch());
            told.Add("evening");
        }
        finally
        {
            told.Add("lights out");
        }
    }

    IEnumerator<Wait> Lunch()
    {
        try
        {
            yield return Wait.Seconds(1);
            told.Add("eaten");
        }
        finally
        {
            told.Add("table cleared");
        }
    }

    [Fact]
    public void RoutineRunsItsStepsInOrderAndCleansUpInsideOut()
    {
        var cook = scene.Add(new Node("Cook"));
        cook.Run(Day());
        Assert.Equal(["morning"], told);
        for (var i = 0; i < 12; i++)
            app.Step(0.1);
        Assert.Equal(["morning", "eaten", "table cleared", "evening", "lights out"], told);

        told.Clear();
        cook.Run(Day());
        cook.Active = false;
        Assert.Equal(["morning", "table cleared", "lights out"], told);
    }

    [Fact]
    public void TimeStandsStillForWhatLivesByAPausedClock()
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
    public void ThingPickedUpStaysWhereItIsInTheWorld()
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

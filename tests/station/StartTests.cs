using System.Text.Json.Nodes;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Tests for the start of the game, from the loading cover to the first step, and for scripts.</summary>
public sealed class StartTests
{
    [Fact]
    public void TheLoadingCoverSaysWhatHappensAndItsBarNeverGoesBack()
    {
        using var visitor = new Visitor(new());
        foreach (var middle in (string[])["OPENING YOUR STATION", "RESTORING YOUR STATION"])
        {
            List<(string Label, int Percent)> shown = [];
            visitor.Stepped = () =>
            {
                if (StationOpening.PreparingStation && visitor.Texts().Last().Split("  ") is [var label, var number])
                    shown.Add((label, int.Parse(number.TrimEnd('%'))));
                Assert.False(visitor.App.Real.Now < 1.2 && visitor.Station != null);
            };
            visitor.WaitForStation();
            Assert.Equal(["GETTING YOUR STATION READY", middle], shown.Select(each => each.Label).Distinct());
            Assert.Equal(shown.Select(each => each.Percent).Order(), shown.Select(each => each.Percent));
            Assert.Equal(70, shown.Last(each => each.Label != middle).Percent);
            Assert.True(visitor.App.Input.CapturesMouse && visitor.App.Look.ShowsWorld);
            Assert.Empty(visitor.App.Log.Errors);

            visitor.Stepped = null;
            visitor.Quit();
            visitor.ComeBack();
        }
    }

    [Fact]
    public void TheStationOpensWithDamagedFiles()
    {
        using var visitor = new Visitor(new()).WaitForStation();
        visitor.LetItGetBusy();
        visitor.Quit();
        foreach (var damage in (string[])["{\"broken", "null", "[null]", "{}"])
        {
            foreach (var file in Directory.GetFiles(visitor.Data).Where(file => !file.Contains("store.json")))
                File.WriteAllText(file, damage);
            visitor.ComeBack();
            visitor.WaitForStation();
            Assert.InRange(visitor.App.Real.Now, 1.2, 15);
            visitor.WalkTo(visitor.PlaceOf("market-entrance"));
            visitor.Kill();
        }
    }

    [Theory]
    [InlineData("Floats", "Money", "1e30")]
    [InlineData("Floats", "CycleTime", "\"NaN\"")]
    [InlineData("Floats", "Chip", "\"NaN\"")]
    [InlineData("Ints", "StarLevel", "2147483647")]
    [InlineData("Ints", "StarLevelExp", "2147483647")]
    [InlineData("Texts", "Orders", "null")]
    [InlineData("Texts", "AIsInPayment",
        """ "[null, {'Products':[null, {'Type':'Cola','Cents':2147483647}, {'Type':'Cola','Cents':9}]}]" """)]
    [InlineData("Texts", "Boxes_save", """ "[{'position':{'y':1},'rotation':{'x':1e30},'index':0,'id':'a'}]" """)]
    public void TheStationOpensWithInvalidValuesInTheSavedGame(string kind, string key, string value)
    {
        using var visitor = new Visitor(new());
        visitor.Kill();
        var saved = JsonNode.Parse("""{ "Ints": {}, "Floats": {}, "Texts": {} }""")!;
        saved[kind]![key] = JsonNode.Parse(value.Replace("'", "\\\""));
        File.WriteAllText(Path.Combine(visitor.Data, "store.json"), saved.ToJsonString());
        visitor.ComeBack();
        visitor.WaitForStation();
        var register = The.Station.servicePoint;
        register.TryStaff(The.Day);
        visitor.Stepped = () => register.ServeNext();
        visitor.Wait(10);
        Assert.Empty(visitor.App.Log.Errors);
        Assert.True(register.line.IsEmpty && The.Day.CurrentGameHour > 8);
    }

    [Theory]
    [InlineData("debug cash 5000; kill; expect cash = 5000; walk to quay; expect cursor captured", true, "")]
    [InlineData("wait 0.1; expect cash > 40", false, "Line 3: expect cash > 40|Found cash: 40")]
    [InlineData("until toast \"Not enough cash\" 1", false, "Expected toast")]
    [InlineData("walk to market-entrence", false, "Perhaps: market-entrance")]
    [InlineData("wait soon", false, "--help")]
    public void AScriptStopsAtAFailedStepAndSaysWhatItFound(string steps, bool holds, string complaints)
    {
        var output = new StringWriter();
        using var script = new Script(output);
        Assert.Equal(holds, script.Play(["option window off", .. steps.Split(';')]));
        Assert.All(complaints.Split('|'), complaint => Assert.Contains(complaint, output.ToString()));
    }

    [Fact]
    public void AScriptFailsIfTheGameLoggedAnErrorBeforeARestart()
    {
        var visitor = new Visitor(new()).WaitForStation();
        using var script = new Script(TextWriter.Null, visitor);
        visitor.App.Log.Error("Something is broken.");
        Assert.False(script.Play(["kill", "wait 0.1"]));
    }
}

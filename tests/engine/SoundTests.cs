using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class SoundTests : EngineTest
{
    double TimeUntilSilent(Speaker speaker)
    {
        var begin = app.Real.Now;
        while (speaker.IsPlaying && app.Real.Now < begin + 60)
            app.Step(0.01);
        return app.Real.Now - begin;
    }

    // Some animations last as long as their sound. That must also work in tests, which have no sound device.
    [Fact]
    public void SoundsEndOnTimeWithoutADevice()
    {
        var fanfare = app.Audio.Play("levelUp");
        app.Audio.Effects.Muted = true;
        Assert.Equal(fanfare.Recording.Length, TimeUntilSilent(fanfare), 0.011);
        Assert.Equal(fanfare.Recording.Length / 2, TimeUntilSilent(app.Audio.Play("levelUp", pitch: 2)), 0.011);
    }

    [Fact]
    public void SoundPausesWithItsClockAndStopsWhenItsNodeIsDeactivated()
    {
        var station = app.Game.Child();
        var pump = scene.Add(new Node("Pump") { Clock = station });
        var flow = pump.Add(new Speaker(app.Assets.Recording("fuelFlow")) { Loops = true });
        flow.Play();
        for (var i = 0; i < 40; i++)
            app.Step(0.1);
        Assert.Equal(4 % flow.Recording.Length, flow.Time, 3);
        station.Paused = true;
        app.Step(0.1);
        Assert.Equal(4 % flow.Recording.Length, flow.Time, 3);
        Assert.True(flow.IsPlaying);
        pump.Active = false;
        Assert.False(flow.IsPlaying);
    }

    [Fact]
    public void MissingSoundIsLoggedAndThrowsNothing()
    {
        Assert.False(app.Audio.Play("levelup").IsPlaying);
        expectsErrors = true;
        Assert.Contains("levelUp", Assert.Single(app.Log.Errors));
    }
}

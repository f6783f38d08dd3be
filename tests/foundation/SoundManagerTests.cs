using System.Reflection;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class SoundManagerTests : StationTest
{
    [Fact]
    public void EverySoundOfTheTableIsThere()
    {
        var table = typeof(Sounds).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => field.GetValue(null));
        var sounds = table.OfType<Sound>().Concat(table.OfType<Sound[]>().SelectMany(list => list)).ToList();
        Assert.NotEmpty(sounds);
        Assert.All(sounds, sound => Assert.True(Player.App.Assets.Sound(sound.Clip).Length > 0, sound.Clip));
    }

    [Fact]
    public void OneTuneFollowsTheOtherAndTheSwitchBeginsItAnew()
    {
        var music = SoundManager.Instance!.Node.Components.OfType<Speaker>().First(speaker => speaker.Bus == Player.App.Sounds.Music);
        Assert.Equal((true, "stationDay"), (music.IsPlaying, music.Sound.Name));
        music.Time = music.Sound.Length;
        Player.Wait(1);
        Assert.Equal((true, "stationNight"), (music.IsPlaying, music.Sound.Name));
        Player.App.Store.Set(SoundManager.MusicKey, false);
        Player.Wait(1);
        Assert.False(music.IsPlaying);
        Player.App.Store.Set(SoundManager.MusicKey, true);
        Player.Wait(0.5);
        Assert.Equal("stationNight", music.Sound.Name);
        Assert.InRange(music.Time, 0.1, 0.6);
    }
}

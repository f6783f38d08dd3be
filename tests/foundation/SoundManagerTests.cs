/*
 * Checks the sound table against the shipped recordings in both directions, and the choice of
 * music as hours, days and the setting change. The second test moves the clock, lets a few seconds
 * pass for the change of music, and then reads the speaker on the music bus.
 */
using System.Reflection;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class SoundManagerTests : StationTest
{
    [Fact]
    public void EverySoundHasAFileAndEveryFileIsUsed()
    {
        // Takes single sounds and arrays of them; static fields of other types drop out in OfType.
        var table = typeof(Sounds).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => field.GetValue(null));
        var sounds = table.OfType<Sound>().Concat(table.OfType<Sound[]>().SelectMany(list => list)).ToList();
        Assert.NotEmpty(sounds);
        Assert.All(sounds, sound => Assert.True(Player.App.Assets.Recording(sound.Clip).Length > 0, sound.Clip));
        var files = Player.App.Assets.Files.Where(file => file.StartsWith("sounds/", StringComparison.Ordinal));
        Assert.Empty(files.Select(Path.GetFileNameWithoutExtension).Except(sounds.Select(sound => sound.Clip)));
    }

    [Fact]
    public void MusicFollowsTheTimeOfDayAndTheSetting()
    {
        var music = The.Sound.Node.Components.OfType<Speaker>().First(speaker => speaker.Bus == Player.App.Audio.Music);
        var day = The.Day;
        Player.Wait(4);
        Assert.Equal((true, "stationDay"), (music.IsPlaying, music.Recording.Name));
        day.DebugSetHour(19.9f);
        Player.Wait(4);
        Assert.Equal((true, "stationNight"), (music.IsPlaying, music.Recording.Name));
        day.DebugSetHour(9);
        // Only 2 seconds pass, so a time above 5 must include what was played before the night.
        Player.Wait(2);
        Assert.Equal(("stationDay", true), (music.Recording.Name, music.Time > 5)); // not from its beginning

        day.day++;
        day.DebugSetHour(10);
        Player.Wait(4);
        Assert.Equal("stationBreeze", music.Recording.Name);
        day.day--;

        Player.App.Store.Set(SoundManager.MusicKey, false);
        Player.Wait(1);
        day.DebugSetHour(19.9f);
        Player.Wait(4);
        Assert.False(music.IsPlaying);
        Player.App.Store.Set(SoundManager.MusicKey, true);
        Player.Wait(0.5);
        Assert.Equal("stationNight", music.Recording.Name);
        // The night piece has played for seconds before, so a time this small means that it starts
        // over here.
        Assert.InRange(music.Time, 0.1, 0.6);
    }
}

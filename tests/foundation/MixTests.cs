using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Records what the player hears, as a sound device would play it.</summary>
public sealed class MixTests : StationTest
{
    const int Rate = 44100;
    static readonly Vector3 OuterPumps = new(-20, 0.2f, -41), Quay = new(12, 0.3f, 42);

    readonly float[] frame = new float[Rate / 60 * 2];
    readonly List<float> heard = [];

    public MixTests() => Player.Stepped = () =>
    {
        Player.App.Audio.Record(frame);
        heard.AddRange(frame);
    };

    /// <summary>Loudness of the loudest tenth of a second, in decibels.</summary>
    double Loudest(double seconds, Action? begin = null)
    {
        heard.Clear();
        begin?.Invoke();
        Player.Wait(seconds);
        return heard.Chunk(Rate / 10 * 2).Max(piece => 10 * Math.Log10(piece.Average(sample => sample * sample) + 1e-12));
    }

    void Switch(bool music, bool effects)
    {
        Player.App.Store.Set(SoundManager.MusicKey, music);
        Player.App.Store.Set(SoundManager.EffectsKey, effects);
        Player.Wait(2); // music fades in
    }

    [Fact]
    public void MusicClicksAndJinglesAreHeardAtThePumpsOnTheQuayAndInTheCasino()
    {
        foreach (var place in (Vector3?[])[OuterPumps, Quay, null])
        {
            if (place is { } spot)
                The.Player.playerScript.PlaceAt(spot, 0);
            else
                Player.Travel(exit: false);
            Switch(music: true, effects: false);
            Assert.InRange(Loudest(1), -30, -15);

            Switch(music: false, effects: true);
            var world = Loudest(1);
            Assert.InRange(Loudest(0.3, () => SoundManager.PlayEffect(Sounds.uiClick)), world + 6, -10);
            Assert.InRange(Loudest(0.6, () => SoundManager.PlayEffect(Sounds.levelUp)), world + 6, -10);
        }
    }

    [Fact]
    public void MusicLoopsWithoutAGap()
    {
        Switch(music: true, effects: false);
        var music = Player.App.Audio.Playing.Single(speaker => speaker.Bus == Player.App.Audio.Music);
        music.Time = music.Recording.Length - 0.5;
        heard.Clear();
        Player.Wait(1);
        Assert.InRange(music.Time, 0.4, 0.6);
        Assert.All(heard.Chunk(Rate / 200 * 2).SkipLast(1), piece => Assert.Contains(piece, sample => MathF.Abs(sample) > 0.0005f));
    }

    [Fact]
    public void AClickKeepsItsAttackWhenTheDeviceAsksAfterSomeFrames()
    {
        Switch(music: false, effects: false);
        Player.Stepped = null;
        double Click(int frames)
        {
            Player.App.Audio.Play(Sounds.uiClick.Clip, bus: new());
            for (var i = 0; i < frames; i++)
                Player.Step();
            Player.App.Audio.Record(frame);
            var loudness = frame.Max(MathF.Abs);
            Player.Wait(1);
            Player.App.Audio.Record(frame); // the click before has faded
            return loudness;
        }
        var prompt = Click(frames: 1);
        Assert.True(prompt > 0.05, $"{prompt}");
        Assert.Equal(prompt, Click(frames: 5), 0.001);
    }
}

using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class MixTests : StationTest
{
    static readonly Vector3 OuterPumps = new(-20, 0.2f, -41), Quay = new(12, 0.3f, 42);

    readonly Recorder recorder;

    public MixTests() => recorder = new(Player);

    Speaker Music => Player.App.Audio.Playing.Single(speaker => speaker.Bus == Player.App.Audio.Music);

    double Loudest(double seconds, Action? begin = null)
    {
        recorder.Clear();
        begin?.Invoke();
        Player.Wait(seconds);
        return recorder.Loudest;
    }

    void Switch(bool music, bool effects)
    {
        Player.App.Store.Set(SoundManager.MusicKey, music);
        Player.App.Store.Set(SoundManager.EffectsKey, effects);
        Player.Wait(2); // music fades in
    }

    [Fact]
    public void MusicClicksAndJinglesAreAudibleAtThePumpsOnTheQuayAndInTheCasino()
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
    public void AJingleLowersTheMusicUntilItEnds()
    {
        Switch(music: true, effects: true);
        var music = Music;
        var usual = music.Volume;
        The.Sound.PlayJingle(Sounds.dayStart);
        Player.Wait(1);
        Assert.InRange(music.Volume, usual * 0.2, usual * 0.5);
        Player.Wait(3);
        Assert.Equal(usual, music.Volume);
    }

    [Fact]
    public void MusicLoopsWithoutAGap()
    {
        Switch(music: true, effects: false);
        var music = Music;
        music.Time = music.Recording.Length - 0.5;
        recorder.Clear();
        Player.Wait(1);
        Assert.InRange(music.Time, 0.4, 0.6);
        Assert.All(recorder.Samples.Chunk(400), piece => Assert.Contains(piece, sample => MathF.Abs(sample) > 0.0005f));
    }

    [Fact]
    public void ClicksStartSharplyEvenIfTheDeviceReadsSomeFramesLate()
    {
        Switch(music: false, effects: false);
        Player.Stepped = null;
        var piece = new float[1470];
        double Click(int frames)
        {
            Player.App.Audio.Play(Sounds.uiClick.Clip).Bus = new();
            for (var i = 0; i < frames; i++)
                Player.Step();
            Player.App.Audio.Record(piece);
            var loudness = piece.Max(MathF.Abs);
            Player.Wait(1);
            Player.App.Audio.Record(piece); // the previous click has faded
            return loudness;
        }
        var prompt = Click(frames: 1);
        Assert.True(prompt > 0.05, $"{prompt}");
        Assert.Equal(prompt, Click(frames: 5), 0.001);
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays the whirr of the reels. The faster they spin, the louder and higher it is.</summary>
public sealed class SlotSpinAudio(ReelView[] reels) : Component
{
    const float LowPitch = 0.78f, HighPitch = 1.12f, SwellTime = 0.12f;

    Speaker? loop;

    protected override void Update()
    {
        var intensity = 0f;
        foreach (var reel in reels)
            intensity += reel.SpinSoundIntensity / reels.Length;
        var (level, full) = (MathF.Sqrt(MathF.Min(intensity, 1)), Sounds.reelsSpin.Volume);
        if (level > 0 && loop is not { IsPlaying: true })
            loop = App.Audio.Play(Sounds.reelsSpin.Clip, volume: 0, LowPitch, loops: true);
        if (loop == null)
            return;
        loop.Volume = Geometry.Towards(loop.Volume, level * full, Clock.Delta * full / SwellTime);
        loop.Pitch = Geometry.Towards(loop.Pitch, Geometry.Lerp(LowPitch, HighPitch, level), 1.8f * Clock.Delta);
        if (level == 0 && loop.Volume == 0)
            loop.Stop();
    }

    protected override void Disabled() => loop?.Stop();
}

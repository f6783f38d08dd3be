using Tollaven.Engine;

namespace Tollaven;

/// <summary>Somebody speaks without words: the syllables of his voice, in the rhythm of what the player reads.</summary>
public sealed class Murmur(Sound voice) : Component
{
    const float Slot = 0.75f, Sounding = 0.5f; // a voice's file has a syllable so often, and none is longer than this
    const float Blend = 0.05f; // one syllable flows into the next
    const float Glide = 22; // how quickly the pitch follows the tune: in steps it would sound like a machine

    MurmurLine? line;
    Speaker? sounding, fading;
    float time, tone;
    int next;

    public bool IsSpeaking => line != null && !IsPaused;
    /// <summary>He keeps his place in the line meanwhile.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Begins anew with this line, as the player reads it.</summary>
    public void Say(string text)
    {
        (line, time, next, IsPaused) = (new(text), 0, 0, false);
        tone = line.Beats.Count > 0 ? line.Beats[0].Tone : 0;
    }

    public void Stop()
    {
        line = null;
        Hush();
    }

    protected override void Disabled() => Hush();

    protected override void LateUpdate()
    {
        if (line == null || IsPaused)
        {
            Hush();
            return;
        }
        // A long frame delays the line; it swallows none of it.
        var delta = Math.Min(App.Real.Delta, 0.1f);
        if (next < line.Beats.Count && time >= line.Beats[next].At)
            Begin(line.Beats[next++]);
        if (next > 0)
            Bend(line.Beats[next - 1], delta);
        time += delta;
        if (next == line.Beats.Count && time >= line.Length + Blend)
            Stop();
    }

    void Begin(MurmurLine.Beat beat)
    {
        fading?.Stop();
        fading = sounding;
        sounding = App.Audio.Play(voice.Clip, voice.Volume * beat.Volume, bus: App.Audio.Speech);
        sounding.Time = beat.Syllable * Slot;
    }

    void Bend(MurmurLine.Beat beat, float delta)
    {
        tone = Geometry.Lerp(tone, beat.Tone, 1 - MathF.Exp(-Glide * delta));
        var pitch = MathF.Pow(2, tone / 12);
        sounding?.Pitch = pitch;
        if (sounding?.Time > beat.Syllable * Slot + Sounding)
            sounding.Stop();
        if (fading == null)
            return;
        (fading.Pitch, fading.Volume) = (pitch, Geometry.Towards(fading.Volume, 0, voice.Volume * delta / Blend));
        if (fading.Volume == 0)
            fading.Stop();
    }

    void Hush()
    {
        sounding?.Stop();
        fading?.Stop();
        sounding = fading = null;
    }
}

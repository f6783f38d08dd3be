using Tollaven.Engine;

namespace Tollaven;

/// <summary>Somebody speaks without words: the syllables of his voice, in the rhythm of what the player reads.</summary>
public sealed class Murmur(Sound voice) : Component
{
    const string SoundKey = "OnboardingSound";

    Recording? line;
    Speaker? speaker;
    double pausedAt;

    /// <summary>The player wants to read in silence.</summary>
    public static bool IsMuted => !Game.Store.Get(SoundKey, true);

    public static void ToggleSound()
    {
        Game.Store.Set(SoundKey, IsMuted);
        StationPreferenceBatch.Save();
    }

    public bool IsSpeaking => speaker is { IsPlaying: true };

    /// <summary>Begins anew with this line, as the player reads it.</summary>
    public void Say(string text)
    {
        Stop();
        var score = new MurmurLine(text);
        (line, pausedAt) = (new(App.Assets.Recording(voice.Clip), score.Length, score.Sing), 0);
        Resume();
    }

    /// <summary>Falls silent, but keeps the place in the line.</summary>
    public void Pause()
    {
        if (speaker == null)
            return;
        speaker.Stop();
        (pausedAt, speaker) = (speaker.Time, null);
    }

    public void Resume()
    {
        if (line == null || speaker != null || pausedAt >= line.Length)
            return;
        speaker = App.Audio.Play(line, voice.Volume, App.Audio.Speech);
        speaker.Time = pausedAt;
    }

    public void Stop()
    {
        Pause();
        line = null;
    }

    protected override void Created() => App.Assets.Recording(voice.Clip).Prepare();
    protected override void Disabled() => Pause();
}

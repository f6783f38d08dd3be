using Tollaven.Engine;

namespace Tollaven;

/// <summary>A voice without words. It murmurs syllables in the rhythm of the text that the player reads.</summary>
public sealed class Murmur(Sound voice) : Component
{
    const string SoundKey = "OnboardingSound";

    Recording? line;
    Speaker? speaker;
    double pausedAt;

    /// <summary>True if the player has muted the voices.</summary>
    public static bool IsMuted => !Game.Store.Get(SoundKey, true);

    public static void ToggleSound()
    {
        Game.Store.Set(SoundKey, IsMuted);
        StationPreferenceBatch.Save();
    }

    public bool IsSpeaking => speaker is { IsPlaying: true };

    /// <summary>Starts to speak this line. It must be in the player's language, because its letters set the rhythm.</summary>
    public void Say(string text)
    {
        Stop();
        var score = new MurmurLine(text);
        (line, pausedAt) = (new(App.Assets.Recording(voice.Clip), score.Length, score.Sing), 0);
        Resume();
    }

    /// <summary>Stops speaking, but remembers the place in the line.</summary>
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

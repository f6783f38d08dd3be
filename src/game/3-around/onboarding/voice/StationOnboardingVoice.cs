using Tollaven.Engine;

namespace Tollaven;

/// <summary>Murmurs each visible instruction once per stage. A negative stage means that the last one continues.</summary>
public sealed class StationOnboardingVoice(Func<int> stage, Func<Instruction?> visible, Sound? voice = null) : Component
{
    const double Delay = 0.2; // seconds, so that the player sees the text first

    readonly Murmur murmur = new(voice ?? Sounds.murmurHelper);
    readonly HashSet<string> spoken = [];
    Instruction? lastContent;
    string? currentLine;
    int step = -1;
    bool pending;
    double playAt;

    public bool IsSpeaking => murmur.IsSpeaking;

    /// <summary>When the sound is switched on again, the voice repeats the current line.</summary>
    public void ToggleSound()
    {
        Murmur.ToggleSound();
        murmur.Stop();
        (pending, playAt) = (currentLine != null, App.Real.Now);
    }

    protected override void Created() => Node.Add(murmur);
    protected override void Enabled() => playAt = App.Real.Now + Delay;
    protected override void Disabled() => murmur.Pause();

    protected override void LateUpdate()
    {
        if (stage() is >= 0 and var now && now != step)
        {
            murmur.Stop();
            spoken.Clear();
            step = now;
            lastContent = null;
            currentLine = null;
            pending = false;
        }
        var instruction = visible();
        if (instruction is { } shown && shown != lastContent)
            Notice(shown);

        if (instruction is not var (title, body) || Murmur.IsMuted || App.Real.Now < playAt)
            murmur.Pause();
        else if (!pending)
            murmur.Resume();
        else
        {
            pending = false;
            spoken.Add(currentLine!);
            murmur.Say($"{Loc.T(title)}\n{Loc.T(body)}");
        }
    }

    void Notice(Instruction shown)
    {
        lastContent = shown;
        // Only letters count, so a changed amount or number isn't a new line.
        var line = string.Concat($"{shown.Title}\n{shown.Body}".Where(char.IsLetter));
        if (line == currentLine)
            return;
        murmur.Stop();
        currentLine = line;
        pending = !spoken.Contains(line);
        playAt = App.Real.Now + Delay;
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>The cues of the casino's games. Each owner plays one at a time, and the room keeps quiet while a win is announced.</summary>
public static class CasinoAudio
{
    static double announcementUntil;

    /// <summary>No cue is heard or felt.</summary>
    public static readonly Holds Held = Game.Holds();

    public static bool SoundEnabled => !Held.Any && Game.Store.Get(SoundManager.EffectsKey, true);
    public static bool AnnouncementBusy => Game.App.Real.Now < announcementUntil;

    public static void Reset() => announcementUntil = 0;

    public static Recording? Clip(string name) =>
        Game.App.Assets.Files.Contains($"sounds/{name}.ogg") ? Game.App.Assets.Recording(name) : null;

    public static string CueForLabel(string? label) => label switch
    {
        "MINI" => "MiniJackpot",
        "MINOR" => "MinorJackpot",
        "MAJOR" => "MajorJackpot",
        "GRAND" => "GrandJackpot",
        "NICE WIN" => "NiceWin",
        "BIG WIN" => "BigWin",
        "SUPER WIN" => "SuperWin",
        "MEGA WIN" => "MegaWin",
        _ => "SmallWin",
    };

    public static CasinoAudioEmitter For(Node owner) => owner.Get<CasinoAudioEmitter>() ?? owner.Add(new CasinoAudioEmitter());

    /// <summary>In place of whatever cue this owner was playing.</summary>
    public static void Play(Node? owner, string cue, float volume = 0.7f)
    {
        if (!SoundEnabled || owner is not { IsActive: true } || Clip(cue) is not { } clip)
            return;
        if (cue is not ("SmallWin" or "RouletteChip"))
            announcementUntil = Game.App.Real.Now + clip.Length;
        For(owner).Play(cue, volume);
    }

    public static void Stop(Node? owner) => owner?.Get<CasinoAudioEmitter>()?.Stop();
}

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

    /// <summary>Null if the file is missing. The cue is then silent, and the round goes on.</summary>
    public static Recording? Clip(Sound cue) =>
        Game.App.Assets.Files.Contains($"sounds/{cue.Clip}.ogg") ? Game.App.Assets.Recording(cue.Clip) : null;

    public static Sound CueForLabel(string? label) => label switch
    {
        "MINI" => Sounds.miniJackpot,
        "MINOR" => Sounds.minorJackpot,
        "MAJOR" => Sounds.majorJackpot,
        "GRAND" => Sounds.grandJackpot,
        "NICE WIN" => Sounds.niceWin,
        "BIG WIN" => Sounds.bigWin,
        "SUPER WIN" => Sounds.superWin,
        "MEGA WIN" => Sounds.megaWin,
        _ => Sounds.smallWin,
    };

    public static CasinoAudioEmitter For(Node owner) => owner.Get<CasinoAudioEmitter>() ?? owner.Add(new CasinoAudioEmitter());

    /// <summary>Replaces the cue that this owner is playing.</summary>
    public static void Play(Node? owner, Sound cue)
    {
        if (!SoundEnabled || owner is not { IsActive: true } || Clip(cue) is not { } clip)
            return;
        if (cue != Sounds.smallWin && cue != Sounds.rouletteChip)
            announcementUntil = Game.App.Real.Now + clip.Length;
        For(owner).Play(cue);
    }

    public static void Stop(Node? owner) => owner?.Get<CasinoAudioEmitter>()?.Stop();
}

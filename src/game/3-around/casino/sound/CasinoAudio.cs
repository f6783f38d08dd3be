using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Plays the cues of the casino's games: short sounds such as the announcement of a win. Each game plays one at a time. No distant wins are
/// heard in the hall during an announcement.
/// </summary>
public static class CasinoAudio
{
    static double announcementUntil;

    /// <summary>While this is held, no cues are played, and the slot machines cause no vibrations.</summary>
    public static readonly Holds Held = Game.Holds();

    public static bool SoundEnabled => !Held.Any && Game.Store.Get(SoundManager.EffectsKey, true);
    public static bool AnnouncementBusy => Game.App.Real.Now < announcementUntil;

    public static void Reset() => announcementUntil = 0;

    /// <summary>Null if the file is missing. The round then continues without this cue.</summary>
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

    /// <summary>Stops the previous cue of the same owner.</summary>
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

namespace Tollaven;

public static partial class Sounds
{
    // Cues of the casino's games, played by CasinoAudio.
    public static readonly Sound rouletteChip = new("RouletteChip", 0.5f);
    public static readonly Sound cardDealt = new("CardDeal", 0.55f), cardTurned = new("CardDeal", 0.45f);
    public static readonly Sound smallWin = new("SmallWin", 0.7f), niceWin = new("NiceWin", 0.7f), bigWin = new("BigWin", 0.7f);
    public static readonly Sound superWin = new("SuperWin", 0.7f), megaWin = new("MegaWin", 0.7f);
    public static readonly Sound miniJackpot = new("MiniJackpot", 0.7f), minorJackpot = new("MinorJackpot", 0.7f);
    public static readonly Sound majorJackpot = new("MajorJackpot", 0.7f), grandJackpot = new("GrandJackpot", 0.7f);

    /// <summary>Announcements of large wins, as they are heard outside the casino's door.</summary>
    public static readonly Sound[] casinoFanfares =
    [
        .. ((Sound[])[niceWin, bigWin, superWin, megaWin, miniJackpot, minorJackpot, majorJackpot, grandJackpot])
            .Select(cue => cue with { Volume = 0.34f, Near = 1.5f, Far = 9 }),
    ];
    /// <summary>The same announcements, muffled as if they came from the other end of the hall.</summary>
    public static readonly Sound[] casinoFarFanfares = [.. casinoFanfares.Select(near => new Sound(near.Clip + "Far", 0.04f, 1.5f, 26))];
    public static readonly Sound casinoMurmur = new("casinoMurmur", 0.4f, Near: 1.5f, Far: 26);
    public static readonly Sound casinoMusic = new("casinoMusic", 0.5f * 0.8f);

    public static readonly Sound dialogueOpen = new("dialogueOpen", 0.24f), invitationChime = new("invitationChime", 0.58f);

    public static readonly Sound rouletteRoll = new("RouletteRoll", 0.2f, Near: 1.5f, Far: 9);
    public static readonly Sound[] rouletteTicks = [.. Enumerable.Range(0, 3).Select(i => new Sound($"RouletteTick{i}", 0.17f, 1.5f, 9))];
    public static readonly Sound roulettePocket = new("RoulettePocket", 0.25f, Near: 1.5f, Far: 9);
}

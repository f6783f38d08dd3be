namespace Tollaven;

public static partial class Sounds
{
    /// <summary>Played by name, as loud as the game says: see CasinoAudio.</summary>
    public static readonly Sound[] casinoCues = [new("SmallWin"), new("RouletteChip"), new("CardDeal")];
    /// <summary>The great wins. They are cues as well; at the casino's door they lure whoever passes.</summary>
    public static readonly Sound[] casinoFanfares =
    [
        .. ((string[])["NiceWin", "BigWin", "SuperWin", "MegaWin", "MiniJackpot", "MinorJackpot", "MajorJackpot", "GrandJackpot"])
            .Select(cue => new Sound(cue, 0.34f, Near: 1.5f, Far: 9)),
    ];
    /// <summary>The same, muffled, from some machine at the other end of the hall.</summary>
    public static readonly Sound[] casinoFarFanfares = [.. casinoFanfares.Select(near => new Sound(near.Clip + "Far", 0.04f, 1.5f, 26))];
    public static readonly Sound casinoMurmur = new("casinoMurmur", 0.4f, Near: 1.5f, Far: 26);
    public static readonly Sound casinoMusic = new("casinoMusic", 0.5f * 0.8f);

    public static readonly Sound dialogueOpen = new("dialogueOpen", 0.24f), invitationChime = new("invitationChime", 0.58f);

    public static readonly Sound rouletteRoll = new("RouletteRoll", 0.2f, Near: 1.5f, Far: 9);
    public static readonly Sound[] rouletteTicks = [.. Enumerable.Range(0, 3).Select(i => new Sound($"RouletteTick{i}", 0.17f, 1.5f, 9))];
    public static readonly Sound roulettePocket = new("RoulettePocket", 0.25f, Near: 1.5f, Far: 9);
}

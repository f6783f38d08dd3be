namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound coin = new("coin", 0.55f);
    public static readonly Sound coinLands = new("coin", 0.23f);
    public static readonly Sound lastCoinLands = new("coin", 0.45f);
    public static readonly Sound[] grumbles =
        [new("grumble1", 0.28f, 2.5f, 10), new("grumble2", 0.28f, 2.5f, 10), new("grumble3", 0.28f, 2.5f, 10)];
    public static readonly Sound hornForService = new("carHornShort", 0.25f, Near: 3);
}

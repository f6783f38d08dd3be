namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound snore = new("snore", 0.6f, Near: 1.5f, Far: 6.5f);
    public static readonly Sound wakeUp = new("wakeUp", 0.8f);
    public static readonly Sound hired = new("hired", 0.8f);
}

namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound shopBell = new("shopBell", 0.5f, Near: 3, Far: 16);
    public static readonly Sound espresso = new("espresso", 0.6f, Near: 3, Far: 15);
    public static readonly Sound ovenFire = new("ovenFire", 0.8f, Near: 1.5f, Far: 9);
    public static readonly Sound cleaning = new("whoosh", 0.9f);
}

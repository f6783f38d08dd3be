namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound espresso = new("espresso", 0.6f, Near: 3, Far: 15);
    public static readonly Sound cupDown = new("cupDown", 0.5f, Near: 1.5f, Far: 9);
}

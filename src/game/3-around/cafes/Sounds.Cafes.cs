namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound cupDown = new("cupDown", 0.5f, Near: 1.5f, Far: 9);
}

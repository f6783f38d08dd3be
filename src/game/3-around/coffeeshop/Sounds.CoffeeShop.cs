namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound cleaning = new("whoosh", 0.9f);
}

namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound brush = new("brush", 0.6f);
}

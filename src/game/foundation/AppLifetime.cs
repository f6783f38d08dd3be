namespace Tollaven;

/// <summary>Tells those who clean up whether there is still a game to clean up for.</summary>
public static class AppLifetime
{
    public static bool IsQuitting => Game.App.IsQuitting;
}

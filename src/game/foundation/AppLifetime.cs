namespace Tollaven;

/// <summary>Tells those who clean up whether there is still a game to clean up for.</summary>
public static class AppLifetime
{
    public static bool IsQuitting { get; private set; }

    public static void Register()
    {
        IsQuitting = false;
        Game.App.Quitting.Add(OnQuitting);
    }

    static void OnQuitting() => IsQuitting = true;
}

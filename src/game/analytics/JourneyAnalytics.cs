namespace Tollaven;

/// <summary>Where the game reports how the player fares.</summary>
public static class JourneyAnalytics
{
    public static void Flow(string currency, float amount, string source) { }
    public static void Notice(string kind, string text) { }
    public static void Blocked(string reason, string what, float value) { }
}

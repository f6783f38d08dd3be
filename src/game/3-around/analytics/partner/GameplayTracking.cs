namespace Tollaven;

/// <summary>Reports what the player does, where they are, and which window or game is open.</summary>
public static class GameplayTracking
{
    public static void Event(string type, string? subject = null, object? amount = null)
    {
        Design(subject == null ? type : $"{type}:{subject}", amount switch { int whole => whole, float part => part, _ => 0 });
        VeltrixTracking.GameplayEvent(type, subject, amount);
    }

    static void Design(string id, float value = 0) => JourneyAnalytics.Send(id, value == 0 ? null : value);

    /// <summary>Call this when the player has entered or left the casino.</summary>
    public static void RefreshView()
    {
        Design("gameplay_view:" + CurrentLocation);
        VeltrixGameState.Refresh();
    }

    static string CurrentLocation => PlayerVisit.IsInside ? "casino" : "station";

    internal static void ReportView()
    {
        VeltrixTracking.Set("view", PlayerView.Current);
        VeltrixTracking.Set("location", CurrentLocation);
    }
}

namespace Tollaven;

/// <summary>Opens web pages in the player's browser.</summary>
public static class WebPage
{
    /// <summary>If this fails during loading, the failure is only logged, because there are no toasts yet.</summary>
    public static void Open(string address)
    {
        if (!Game.App.OpenPage(address) && StationOpening.IsOver)
            The.Toasts.OpenNotification("Your browser couldn't be opened.", 3, NotificationKind.Error);
    }
}

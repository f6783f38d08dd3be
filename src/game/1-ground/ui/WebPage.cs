namespace Tollaven;

/// <summary>Where a link leads.</summary>
public static class WebPage
{
    /// <summary>Behind the loading cover there are no toasts yet, and only the log hears of a failure.</summary>
    public static void Open(string address)
    {
        if (!Game.App.OpenPage(address) && StationOpening.IsOver)
            The.Toasts.OpenNotification("Your browser couldn't be opened.", 3, NotificationKind.Error);
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the game reports what the player does, and which view he has before him.</summary>
public static class GameplayTracking
{
    static readonly List<(Part Owner, string View)> views = [];
    static string? overlayView;

    public static void Reset()
    {
        views.Clear();
        overlayView = null;
    }

    public static void Event(string type, string? subject = null, object? amount = null)
    {
        Design(subject == null ? type : $"{type}:{subject}", amount switch { int whole => whole, float part => part, _ => 0 });
        VeltrixTracking.GameplayEvent(type, subject, amount);
    }

    static void Design(string id, float value = 0) => JourneyAnalytics.Send(id, value == 0 ? null : value);

    // views

    public static string CurrentView
    {
        get
        {
            views.RemoveAll(view => view.Owner.IsDestroyed);
            return overlayView ?? (views.Count > 0 ? views[^1].View : "gameplay");
        }
    }

    /// <summary>The owner's view comes to the front, in place of an earlier one of his.</summary>
    public static void PushView(Part owner, string view)
    {
        views.RemoveAll(each => each.Owner == owner);
        views.Add((owner, view));
        TellView();
    }

    public static void CloseView(Part owner)
    {
        views.RemoveAll(each => each.Owner == owner);
        TellView();
    }

    public static void OpenView(Part owner, string view)
    {
        Design("screen_opened:" + view);
        PushView(owner, view);
    }

    /// <summary>An advert covers all views; null when it is gone.</summary>
    public static void SetOverlayView(string? view)
    {
        overlayView = view;
        TellView();
    }

    /// <summary>The player has come to another place.</summary>
    public static void RefreshView()
    {
        Design("gameplay_view:" + CurrentLocation);
        VeltrixGameState.Refresh();
    }

    static string CurrentLocation => CasinoSceneTravel.IsInside ? "casino" : "station";

    internal static void TellView()
    {
        VeltrixTracking.Set("view", CurrentView);
        VeltrixTracking.Set("location", CurrentLocation);
    }
}

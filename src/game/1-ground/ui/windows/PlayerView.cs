using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Knows the name of the view in front of the player, for the reports. Of all open views, that is the one that was opened last.
/// </summary>
public static class PlayerView
{
    static readonly List<(Part Owner, string View)> views = [];
    static string? cover;

    public static string Current
    {
        get
        {
            views.RemoveAll(view => view.Owner.IsDestroyed);
            return cover ?? (views.Count > 0 ? views[^1].View : "gameplay");
        }
    }

    public static Signal Changed { get; } = Game.Signal();

    public static void Reset()
    {
        views.Clear();
        cover = null;
    }

    /// <summary>Brings a view to the front. It replaces an earlier view of the same owner.</summary>
    public static void Push(Part owner, string view)
    {
        views.RemoveAll(each => each.Owner == owner);
        views.Add((owner, view));
        Changed.Raise();
    }

    public static void Close(Part owner)
    {
        views.RemoveAll(each => each.Owner == owner);
        Changed.Raise();
    }

    /// <summary>Sets the name of the advert that covers all views. Null when it is gone.</summary>
    public static void Cover(string? view)
    {
        cover = view;
        Changed.Raise();
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Which view the player has before him, in a word: the last that came to the front and is still there.</summary>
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

    /// <summary>The owner's view comes to the front, in place of an earlier one of his.</summary>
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

    /// <summary>An advert covers all views; null when it is gone.</summary>
    public static void Cover(string? view)
    {
        cover = view;
        Changed.Raise();
    }
}

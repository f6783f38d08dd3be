using Tollaven.Engine;

namespace Tollaven;

/// <summary>All live components of one type. The oldest comes first, so that results don't depend on chance.</summary>
public static class ActiveSet<T> where T : Component
{
    static readonly List<T> items = Game.List<T>();
    static readonly Comparison<T> byAge = (a, b) => a.Node.Id.CompareTo(b.Node.Id);

    public static void Add(T item)
    {
        RemoveDestroyed();
        if (item.Alive() != null && !items.Contains(item))
            items.Add(item);
    }

    public static void Remove(T item) => items.Remove(item);

    public static T? First(Predicate<T>? match = null)
    {
        RemoveDestroyed();
        T? first = null;
        foreach (var item in items)
        {
            if ((first == null || item.Node.Id < first.Node.Id) && match?.Invoke(item) != false)
                first = item;
        }
        return first;
    }

    public static int Count(Predicate<T>? match = null)
    {
        RemoveDestroyed();
        var count = 0;
        foreach (var item in items)
            count += match?.Invoke(item) != false ? 1 : 0;
        return count;
    }

    /// <summary>Fills the caller's list, so that calls in every frame allocate no memory.</summary>
    public static List<T> Snapshot(List<T> into)
    {
        RemoveDestroyed();
        into.Clear();
        into.AddRange(items);
        into.Sort(byAge);
        return into;
    }

    static void RemoveDestroyed()
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            if (items[i].IsDestroyed)
                items.RemoveAt(i);
        }
    }
}

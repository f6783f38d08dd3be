namespace Tollaven;

/// <summary>Counts the holds on one thing, such as the player's legs. The thing is free again when the last hold ends.</summary>
/// <param name="changed">Called with true when the first hold begins, and with false when the last one ends.</param>
public sealed class Holds(Action<bool>? changed = null)
{
    readonly List<Func<bool>> conditions = [];
    int count;

    public bool Any => count > 0 || conditions.Exists(static holds => holds());

    public Hold Take()
    {
        if (count++ == 0)
            changed?.Invoke(true);
        return new(() =>
        {
            if (--count == 0)
                changed?.Invoke(false);
        });
    }

    /// <summary>
    /// Also counts as held while this condition is true. The condition is only checked in <see cref="Any"/>, so it never calls "changed".
    /// </summary>
    public void While(Func<bool> holds) => conditions.Add(holds);

    internal void Forget()
    {
        conditions.Clear();
        count = 0;
    }
}

/// <summary>Says which of many things are held, such as the furniture that a lesson needs in its place.</summary>
public sealed class Holds<T>
{
    readonly List<Predicate<T>> conditions = [];

    public bool On(T thing)
    {
        foreach (var holds in conditions)
        {
            if (holds(thing))
                return true;
        }
        return false;
    }

    public void While(Predicate<T> holds) => conditions.Add(holds);

    internal void Forget() => conditions.Clear();
}

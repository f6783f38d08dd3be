namespace Tollaven;

/// <summary>Counts those who hold one thing, such as the player's legs. It is free again when the last has let go.</summary>
/// <param name="changed">Told of the first who takes hold (true) and of the last who lets go (false).</param>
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

    /// <summary>Held whenever this condition is true. Only who asks sees it: nobody is told.</summary>
    public void While(Func<bool> holds) => conditions.Add(holds);

    internal void Forget()
    {
        conditions.Clear();
        count = 0;
    }
}

/// <summary>Says which of many things are held, such as the furniture that a lesson needs where it stands.</summary>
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

namespace Tollaven;

/// <summary>Counts those who hold one thing, such as the player's legs. It is free again when the last has let go.</summary>
/// <param name="changed">Told of the first who takes hold (true) and of the last who lets go (false).</param>
public sealed class Holds(Action<bool>? changed = null)
{
    int count;

    public bool Any => count > 0;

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
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Limits how often something runs. Unlike <see cref="Node.Every"/>, it allows the first call at once and doesn't make up for missed ones.
/// </summary>
public sealed class Throttle(double seconds)
{
    double next;

    /// <summary>True at most once per interval. Check it after all other conditions, because a true answer uses up the interval.</summary>
    public bool Allows(Clock clock)
    {
        if (clock.Now < next)
            return false;
        next = clock.Now + seconds;
        return true;
    }

    /// <summary>Allows the next call at once.</summary>
    public void Reset() => next = 0;
}

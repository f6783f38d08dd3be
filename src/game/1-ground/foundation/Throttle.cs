using Tollaven.Engine;

namespace Tollaven;

/// <summary>For what needn't be done in every frame. Unlike a node's Every it begins at once, and makes up for nothing.</summary>
public sealed class Throttle(double seconds)
{
    double next;

    /// <summary>True at most once in its seconds, so ask it after every other condition.</summary>
    public bool Allows(Clock clock)
    {
        if (clock.Now < next)
            return false;
        next = clock.Now + seconds;
        return true;
    }

    /// <summary>The next to ask needn't wait.</summary>
    public void Reset() => next = 0;
}

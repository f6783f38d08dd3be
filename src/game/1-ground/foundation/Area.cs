using Tollaven.Engine;

namespace Tollaven;

/// <summary>Connects one folder of the game to the rest. Areas have no state.</summary>
public abstract class Area
{
    public virtual KeyBinding[] Keys => [];
    public virtual DebugOption[] DebugOptions => [];

    /// <summary>
    /// Called at every start, before any scene opens. Resets static fields, which still have the values of the previous run.
    /// </summary>
    public virtual void Reset() { }

    /// <summary>Called once all areas are reset. Adds nodes that live as long as the game.</summary>
    public virtual void Start(Scene lasting) { }

    /// <summary>For a new game without story and lessons: saves that this area's story and lessons are finished.</summary>
    public virtual void SkipLessons(Store store) { }

    /// <summary>Gives the player everything that this area has to offer, as if they had played for weeks. Needs an open station.</summary>
    public virtual void Grow() { }
}

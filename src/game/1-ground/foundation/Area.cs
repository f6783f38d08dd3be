using Tollaven.Engine;

namespace Tollaven;

/// <summary>What one folder of the game brings to the whole. It keeps no state itself.</summary>
public abstract class Area
{
    public virtual KeyBinding[] Keys => [];
    public virtual DebugOption[] DebugOptions => [];

    /// <summary>At every start, before any scene: static fields forget the run before.</summary>
    public virtual void Reset() { }

    /// <summary>When all areas are reset: adds what lives as long as the game.</summary>
    public virtual void Start(Scene lasting) { }

    /// <summary>For a new game that begins behind story and lessons: writes down that this area's are over.</summary>
    public virtual void SkipLessons(Store store) { }

    /// <summary>In the open station: gives the player all that this area has to offer, as if he had played for weeks.</summary>
    public virtual void Grow() { }
}

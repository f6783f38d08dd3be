using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The mouse (−1) or a finger (numbered from 0), and where it is in the window.</summary>
public readonly record struct Pointer(int Id, Vector2 Place)
{
    public const int Mouse = -1;

    /// <summary>True if the pointer is pressed after all events of this frame.</summary>
    public bool IsDown { get; init; }
    // what happened in this frame
    public bool WasPressed { get; init; }
    public bool WasReleased { get; init; }
    /// <summary>True if the press ended although the player didn't release it, for example because the window lost the focus.</summary>
    public bool WasCancelled { get; init; }
    public Vector2 Moved { get; init; }
}

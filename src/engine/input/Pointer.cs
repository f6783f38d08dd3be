using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The mouse (−1) or a finger (from 0), and where it is in the window.</summary>
public readonly record struct Pointer(int Id, Vector2 Place)
{
    public const int Mouse = -1;

    /// <summary>Pressing something at the end of this frame's events.</summary>
    public bool IsDown { get; init; }
    // what happened to it in this frame
    public bool WasPressed { get; init; }
    public bool WasReleased { get; init; }
    /// <summary>Taken from the player: he looked away, or the game took over.</summary>
    public bool WasCancelled { get; init; }
    public Vector2 Moved { get; init; }
}

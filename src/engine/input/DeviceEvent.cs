using System.Numerics;

namespace Tollaven.Engine;

public enum DeviceEventKind
{
    PointerMoved, PointerPressed, PointerReleased, PointerCancelled, Wheel, KeyPressed, KeyReleased, Typed,
    /// <summary>Place is how far the left stick is pushed, and Moved how far the right one is.</summary>
    SticksMoved,
}

/// <summary>
/// Something that the player did with the mouse, a finger, a key or a gamepad. The window and tests send the same events.
/// Key is a name such as "W", "Escape", "Left", "Space" or "F1". Button is 1 for the left, 2 for the middle and 3 for the right one.
/// </summary>
public readonly record struct DeviceEvent(DeviceEventKind Kind)
{
    public int PointerId { get; init; } = -1;
    /// <summary>Where the mouse or finger is in the window, in pixels. Ignored while the mouse is captured.</summary>
    public Vector2 Place { get; init; }
    public Vector2 Moved { get; init; }
    public int Button { get; init; }
    public string Key { get; init; } = "";
    public string Text { get; init; } = "";
}

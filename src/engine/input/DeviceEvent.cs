using System.Numerics;

namespace Tollaven.Engine;

public enum DeviceEventKind
{
    PointerMoved, PointerPressed, PointerReleased, PointerCancelled, Wheel, KeyPressed, KeyReleased, Typed,
    /// <summary>Place is how far the left stick is pushed, Moved the right one.</summary>
    SticksMoved,
}

/// <summary>
/// What a mouse, finger or key did, in the order it happened. Windows and test scripts send the same ones.
/// Key is a name such as "W", "E", "Escape", "Left", "Space", "F1"; Button is 1 left, 2 middle, 3 right.
/// </summary>
public readonly record struct DeviceEvent(DeviceEventKind Kind)
{
    public int PointerId { get; init; } = -1;
    /// <summary>Where the mouse or finger is, in the window's pixels. While the mouse is captured only Moved counts.</summary>
    public Vector2 Place { get; init; }
    public Vector2 Moved { get; init; }
    public int Button { get; init; }
    public string Key { get; init; } = "";
    public string Text { get; init; } = "";
}

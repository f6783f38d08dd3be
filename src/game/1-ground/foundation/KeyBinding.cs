namespace Tollaven;

/// <summary>
/// Which keys do what. Everything that can be pressed has one, since the mouse is busy looking around. A button shows the first.
/// </summary>
public sealed record KeyBinding(string Action, params string[] Keys)
{
    /// <summary>The window or screen that has the keyboard meanwhile. Within one of them, no key does two things.</summary>
    public string In { get; init; } = "station";
}

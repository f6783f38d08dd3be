namespace Tollaven;

/// <summary>
/// The keys for one action. Everything that can be pressed has a key, because the mouse turns the view. Buttons show the first one.
/// </summary>
public sealed record KeyBinding(string Action, params string[] Keys)
{
    /// <summary>The window or screen in which the keys work. Within it, each key has only one action.</summary>
    public string In { get; init; } = "station";
}

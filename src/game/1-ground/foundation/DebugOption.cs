using System.Globalization;

namespace Tollaven;

/// <summary>
/// One row of the debug panel: an action, or a value that can be seen and perhaps changed.
/// Scripts use the short name of a value: "debug cash 5000".
/// </summary>
public sealed record DebugOption(string Category, string Name)
{
    /// <summary>Shown in the panel instead of the name.</summary>
    public string? Title { get; init; }
    public Action? Run { get; init; }
    public Func<object?>? Value { get; init; }
    public Action<string>? Set { get; init; }
    /// <summary>Use this instead of <see cref="Set"/> if the value is a number.</summary>
    public Action<float> SetNumber { init => Set = text => value(float.Parse(text, CultureInfo.InvariantCulture)); }
    /// <summary>Use this instead of <see cref="Set"/> if the value is on or off.</summary>
    public Action<bool> SetSwitch { init => Set = text => value(text is "on" or "1" or "True"); }
}

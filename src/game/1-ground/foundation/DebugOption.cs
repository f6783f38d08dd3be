using System.Globalization;

namespace Tollaven;

/// <summary>
/// One row of the debug panel: something to do, or a value to see and perhaps to set.
/// Values have short names: scripts say "debug cash 5000".
/// </summary>
public sealed record DebugOption(string Category, string Name)
{
    /// <summary>What the panel shows in place of the name.</summary>
    public string? Title { get; init; }
    public Action? Run { get; init; }
    public Func<object?>? Value { get; init; }
    public Action<string>? Set { get; init; }
    /// <summary>In place of Set, for a value that is a number.</summary>
    public Action<float> SetNumber { init => Set = text => value(float.Parse(text, CultureInfo.InvariantCulture)); }
    /// <summary>In place of Set, for a value that is on or off.</summary>
    public Action<bool> SetSwitch { init => Set = text => value(text is "on" or "1" or "True"); }
}

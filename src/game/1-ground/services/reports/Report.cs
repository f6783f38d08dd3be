using System.Globalization;

namespace Tollaven;

/// <summary>Something that the game has reported.</summary>
/// <param name="Time">Seconds since the program started.</param>
/// <param name="Channel">The receiver: "events", "cloud", "social" or "partner".</param>
public readonly record struct Report(
    double Time, string Channel, string Name, double? Value = null, IReadOnlyDictionary<string, object>? Data = null)
{
    /// <summary>The name of a report that sets an attribute.</summary>
    public const string Attribute = "set";

    public override string ToString()
    {
        var data = Data?.Select(pair => string.Create(CultureInfo.InvariantCulture, $"{pair.Key}={pair.Value}")) ?? [];
        return string.Create(CultureInfo.InvariantCulture, $"{Time:0.0}  {Channel}  {Name}  {Value:0.##}{string.Join(", ", data)}").Trim();
    }
}

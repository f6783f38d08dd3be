using System.Globalization;

namespace Tollaven.Play;

/// <summary>Something that an average player gets to after so many hours of play.</summary>
/// <param name="Due">Such as "1:10", or "0:20-0:30".</param>
public sealed record Milestone(string Name, string Due, string Condition)
{
    const double Slack = 3 * 60; // in the first minutes, a third is less than what one player reads longer than another

    /// <summary>"car wash" 1:10 businesses >= 1</summary>
    public static Milestone Parse(string text) =>
        text.Split('"') is ["", var name, var rest] && rest.Trim().Split(' ', 2) is [var due, var condition]
            ? new(name, due, condition)
            : throw new FormatException();

    public static double Seconds(string hours) => hours.Split(':') is [var whole, var minutes]
        ? 3600 * int.Parse(whole, CultureInfo.InvariantCulture) + 60 * int.Parse(minutes, CultureInfo.InvariantCulture)
        : throw new FormatException();

    public static string Hours(double seconds) => $"{(int)(seconds / 3600)}:{(int)(seconds % 3600 / 60):00}";

    public bool IsOnTimeAt(double played)
    {
        var times = Array.ConvertAll(Due.Split('-'), Seconds);
        var nearest = Math.Clamp(played, times[0], times[^1]);
        return Math.Abs(played - nearest) <= Math.Max(nearest / 3, Slack);
    }
}

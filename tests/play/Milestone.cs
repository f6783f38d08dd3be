using System.Globalization;

namespace Tollaven.Play;

/// <summary>Something that an average player gets to after so many seconds of play.</summary>
public sealed record Milestone(string Name, double Due, string Condition)
{
    const double Slack = 3 * 60; // in the first minutes, a third is less than what one player reads longer than another

    /// <summary>"car wash" 1:10 businesses >= 1</summary>
    public static Milestone Parse(string text) =>
        text.Split('"') is ["", var name, var rest] && rest.Trim().Split(' ', 2) is [var due, var condition]
            ? new(name, Seconds(due), condition)
            : throw new FormatException();

    public static double Seconds(string hours) => hours.Split(':') is [var whole, var minutes]
        ? 3600 * int.Parse(whole, CultureInfo.InvariantCulture) + 60 * int.Parse(minutes, CultureInfo.InvariantCulture)
        : throw new FormatException();

    public static string Hours(double seconds) => $"{(int)(seconds / 3600)}:{(int)(seconds % 3600 / 60):00}";

    public bool IsOnTimeAt(double played) => Math.Abs(played - Due) <= Math.Max(Due / 3, Slack);
}

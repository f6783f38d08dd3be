using System.Globalization;

namespace Tollaven.Play;

/// <summary>A condition that an average player should reach after a certain time of play.</summary>
/// <param name="Due">Hours and minutes, such as "1:10" or "0:20-0:30".</param>
public sealed record Milestone(string Name, string Due, string Condition)
{
    const double Slack = 3 * 60; // seconds. In the first minutes, slow and fast readers differ by more than a third of the time

    /// <summary>Reads a text such as: "car wash" 1:10 owned car_wash</summary>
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

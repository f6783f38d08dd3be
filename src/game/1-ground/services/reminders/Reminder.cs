namespace Tollaven;

/// <summary>A line of a reminder. The emoji are separate, because the system's notifications can show them but our fonts can't.</summary>
public readonly record struct ReminderLine(string English, string Signs)
{
    public override string ToString() => $"{Loc.T(English)} {Signs}";
}

/// <summary>A reminder for the player, and when it is due in local time.</summary>
public sealed record Reminder(int Id, ReminderLine Title, ReminderLine Text, DateTime At)
{
    public const int ReturnId = 24001, RentId = 24002;
    /// <summary>The name under which the player allows reminders.</summary>
    public const string ChannelName = "GAME REMINDERS", ChannelDescription = "A reminder to return to your game";

    const int FirstHour = 10, NightHour = 22;

    public static readonly ReminderLine[] Messages =
    [
        new("Your station story has another chapter.", "⛽✨"),
        new("A little fuel, a big dream. Ready for another shift?", "🚗💭"),
        new("Put on your cap and make the station shine.", "🧢🌟"),
        new("Your station, your rules. Back behind the counter?", "🏪💪"),
        new("Take a pit stop at your very own station.", "⛽💛"),
        new("Ready to stock a shelf and fuel a journey?", "📦🚙"),
        new("Big station dreams, one customer at a time.", "🏪✨"),
        new("The open road starts with a friendly stop.", "🛣️😊"),
        new("Come put your own spin on station life.", "🚘🌟"),
        new("Your next cozy shift is a tap away.", "☕❤️"),
    ];

    public static Reminder Return(DateTime lastExit, ReminderLine message) =>
        new(ReturnId, new("Your Tollaven", "⛽✨"), message, ByDay(lastExit.AddHours(24)));

    public static Reminder Rent(DateTime full) =>
        new(RentId, new("Your rent is ready", "💰"), new("Your shops' rent boxes are full. Come and collect!", "🏪"), ByDay(full));

    /// <summary>Moves a time between 22:00 and 10:00 to the next morning, so that nobody is woken.</summary>
    static DateTime ByDay(DateTime time) => time.Hour switch
    {
        >= NightHour => time.Date.AddDays(1).AddHours(FirstHour),
        < FirstHour => time.Date.AddHours(FirstHour),
        _ => time,
    };
}

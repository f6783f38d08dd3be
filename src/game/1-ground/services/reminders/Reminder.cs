namespace Tollaven;

/// <summary>A line of a reminder. Its signs stand apart because only the system's fonts have them, not ours.</summary>
public readonly record struct ReminderLine(string English, string Signs)
{
    public override string ToString() => $"{Loc.T(English)} {Signs}";
}

/// <summary>What the player is told, and when by his own clock.</summary>
public sealed record Reminder(int Id, ReminderLine Title, ReminderLine Text, DateTime At)
{
    public const int ReturnId = 24001, RentId = 24002;
    /// <summary>What all of them are called where the player allows them.</summary>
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

    /// <summary>Nobody is woken: what falls into the night waits for the morning.</summary>
    static DateTime ByDay(DateTime time) => time.Hour switch
    {
        >= NightHour => time.Date.AddDays(1).AddHours(FirstHour),
        < FirstHour => time.Date.AddHours(FirstHour),
        _ => time,
    };
}

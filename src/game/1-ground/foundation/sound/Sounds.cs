namespace Tollaven;

/// <summary>All sounds of the game, with volumes that fit together. Each area lists its own sounds in its folder.</summary>
public static partial class Sounds
{
    public static readonly Sound[] backgroundMusics = [new("stationDay", 0.5f), new("stationNight", 0.5f)];
    /// <summary>A tune lasts about as long as a day, so each day plays the next one.</summary>
    public static readonly Sound[] dayMusics = [backgroundMusics[0], new("stationBreeze", 0.5f), new("stationStroll", 0.5f)];
    public static readonly Sound uiClick = new("uiClick");
    public static readonly Sound marketEntranceBell = new("marketEntranceBell", 0.16f, Near: 2.5f, Far: 14);
    public static readonly Sound paymentChime = new("paymentChime", 0.2f, Far: 14);
}

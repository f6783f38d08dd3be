using Tollaven.Engine;

namespace Tollaven;

/// <summary>A worker who can be hired: what they do, what they cost, and how the tablet and the store present them.</summary>
/// <param name="name">Identifies the worker in saved games and in the store. Also the file name of their portrait.</param>
/// <param name="identifier">The store's product that hires them for good.</param>
/// <param name="energy">What one shift costs.</param>
public sealed record WorkerData(
    string name, string identifier, string workerDescription, int energy, string model, string does, string icon)
{
    public const float ShiftSeconds = 420;

    /// <summary>The price of hiring them for good.</summary>
    public decimal Usd { get; init; } = 4.99m;
    public string StoreTitle { get => field ?? workerDescription.ToUpperInvariant(); init; }

    /// <summary>The colour behind them on their card.</summary>
    public required Colour Backdrop { get; init; }
    /// <summary>The text on their card.</summary>
    public string Description { get => field ?? does; init; }
    /// <summary>One more advantage on their card, with its icon.</summary>
    public (string Icon, string Text)? Feature { get; init; }

    /// <summary>Creates the worker if they belong to the station's own team, which is there from the first day.</summary>
    public Func<Station, Worker>? Joins { get; init; }
}

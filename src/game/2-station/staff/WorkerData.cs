using Tollaven.Engine;

namespace Tollaven;

/// <summary>Somebody who can be hired: what he does, what he costs, and how the tablet and the store present him.</summary>
/// <param name="name">What saved games, the store and his portrait know him by.</param>
/// <param name="identifier">The store's product that hires him for good.</param>
/// <param name="energy">What one shift costs.</param>
public sealed record WorkerData(
    string name, string identifier, string workerDescription, int energy, string model, string does, string icon)
{
    public const float ShiftSeconds = 420;

    /// <summary>What he costs for good.</summary>
    public decimal Usd { get; init; } = 4.99m;
    public string StoreTitle { get => field ?? workerDescription.ToUpperInvariant(); init; }

    /// <summary>Behind him on his card.</summary>
    public required Colour Backdrop { get; init; }
    /// <summary>What his card says of him.</summary>
    public string Description { get => field ?? does; init; }
    /// <summary>The last thing said in his favour, with its icon.</summary>
    public (string Icon, string Text)? Feature { get; init; }

    /// <summary>Brings one of the station's own team, all of whom are there from the first day.</summary>
    public Func<Station, Worker>? Joins { get; init; }
}

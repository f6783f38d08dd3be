using Tollaven.Engine;

namespace Tollaven;

/// <summary>The businesses around the station: what tablet, town, lessons and store know of each.</summary>
public static class StationExpansionCatalog
{
    public sealed record Feature(string icon, string text);

    public sealed record Entry(string id, string title, int requiredLevel, float price, string description, params Feature[] features)
    {
        public bool comingSoon { get; init; }
        /// <summary>It lies by the water, and is also sold where the boat market orders.</summary>
        public bool atMarina { get; init; }
        /// <summary>A shop in the town that somebody else runs.</summary>
        public bool isRentedOut { get; init; }
        /// <summary>The colour behind its name on the sign of its lot.</summary>
        public Colour theme { get; init; }
        /// <summary>The sign shows a band of its picture: 0 takes it from the top, 1 from the foot.</summary>
        public float signBand { get; init; } = 0.8f;
        /// <summary>Where there is little room.</summary>
        public string shortTitle { get => field ?? title; init; }
        /// <summary>Who can be hired there.</summary>
        public WorkerData? worker { get; init; }
        /// <summary>The lessons note under this name that its worker had his first shift, which is free.</summary>
        public string? hiredFlag { get; init; }
        /// <summary>What the helper says of it; null for one that can't be bought yet.</summary>
        public HelperLines? lines { get; init; }
        /// <summary>The picture on its card, and on the sign of its lot.</summary>
        public string image => "businesses/" + id;
        /// <summary>What saved games note under this name: that the player owns it.</summary>
        public string ownedKey { get; } = "StationExpansion." + id;
        /// <summary>The lessons note under this name that the player took or declined the helper's offer.</summary>
        public string offeredFlag { get; } = "Expand." + id;
    }

    /// <param name="Afford">The player can afford it, and the HUD's button leads there.</param>
    /// <param name="Unlock">Beside its card on the tablet.</param>
    /// <param name="Meet">Where its worker rests.</param>
    /// <param name="Free">What the worker's free first shift brings.</param>
    public sealed record HelperLines(string Afford, Instruction Unlock, Instruction Meet = default, Instruction Free = default);

    static readonly Entry[] soon =
    [
        new("bakery", "Bakery", 17, 0, "Fresh bread from the oven across the road.") { comingSoon = true, isRentedOut = true },
        new("clothing_store", "Clothing Store", 17, 0, "Beachwear and souvenirs for the summer guests.")
            { comingSoon = true, isRentedOut = true },
    ];

    /// <summary>The cheapest first, as the tablet shows them; then those that are still to come.</summary>
    public static Entry[] entries { get; private set; } = [];
    /// <summary>Who can be hired at the businesses, as their cards lie side by side.</summary>
    public static WorkerData[] workers { get; private set; } = [];

    /// <summary>Each business brings its own row before the game starts.</summary>
    public static void Fill(Entry[] businesses)
    {
        entries = [.. businesses.OrderBy(entry => entry.price), .. soon];
        workers = [.. businesses.Select(entry => entry.worker).OfType<WorkerData>()];
    }

    /// <summary>Null for the station's own team.</summary>
    public static Entry? WorkplaceOf(WorkerData worker)
    {
        foreach (var entry in entries)
        {
            if (entry.worker == worker)
                return entry;
        }
        return null;
    }

    public static Entry? Find(string id)
    {
        foreach (var entry in entries)
        {
            if (entry.id == id)
                return entry;
        }
        return null;
    }
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>The businesses around the station, and what tablet, town, lessons and store need to know about each.</summary>
public static class StationExpansionCatalog
{
    public sealed record Feature(string icon, string text);

    public sealed record Entry(string id, string title, int requiredLevel, float price, string description, params Feature[] features)
    {
        /// <summary>True if the business is by the water. The boat market's shop on the tablet offers it, too.</summary>
        public bool atMarina { get; init; }
        /// <summary>True for a shop in the town that somebody else runs.</summary>
        public bool isRentedOut { get; init; }
        /// <summary>The colour behind the name on the sign at the business's lot.</summary>
        public Colour theme { get; init; }
        /// <summary>Which part of the picture the sign shows, from 0 (the top) to 1 (the bottom).</summary>
        public float signBand { get; init; } = 0.8f;
        /// <summary>The name for places with little room.</summary>
        public string shortTitle { get => field ?? title; init; }
        /// <summary>The worker who can be hired there.</summary>
        public WorkerData? worker { get; init; }
        /// <summary>Key under which the lessons save that the worker has had the free first shift.</summary>
        public string? hiredFlag { get; init; }
        /// <summary>The helper's lines about the business.</summary>
        public required HelperLines lines { get; init; }
        /// <summary>The picture on the business's card, and on the sign at its lot.</summary>
        public string image => "businesses/" + id;
        /// <summary>Key under which saved games note that the player owns it.</summary>
        public string ownedKey { get; } = "StationExpansion." + id;
        /// <summary>Key under which the lessons save that the player accepted or declined the helper's offer.</summary>
        public string offeredFlag { get; } = "Expand." + id;
    }

    /// <param name="Afford">Said when the player can afford the business, to lead them to the tablet.</param>
    /// <param name="Unlock">Shown next to the business's card on the tablet.</param>
    /// <param name="Meet">Shown to lead the player to the worker, who is resting.</param>
    /// <param name="Free">Shown in the window that hires the worker for a free first shift.</param>
    public sealed record HelperLines(string Afford, Instruction Unlock, Instruction Meet = default, Instruction Free = default);

    /// <summary>The cheapest come first, as on the tablet.</summary>
    public static Entry[] entries { get; private set; } = [];
    /// <summary>The workers of the businesses, in the order of their cards.</summary>
    public static WorkerData[] workers { get; private set; } = [];

    /// <summary>Fills the catalogue with the rows of all businesses, before the game starts.</summary>
    public static void Fill(Entry[] businesses)
    {
        entries = [.. businesses.OrderBy(entry => entry.price)];
        workers = [.. businesses.Select(entry => entry.worker).OfType<WorkerData>()];
    }

    /// <summary>The business where this worker works. Null for the station's own team.</summary>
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

namespace Tollaven.Play;

/// <summary>
/// Measures how long the player waits for something that they couldn't have before: a business, a worker, a kind of furniture, a product or
/// a star of a rented shop. A new level doesn't count if it unlocks nothing, nor does another piece of what the player already has.
/// </summary>
sealed class Novelties
{
    readonly HashSet<string> known = [];
    double newestAt;

    /// <summary>The longest time without anything new, in seconds, and what ended it.</summary>
    public (double Seconds, string EndedBy) LongestWait { get; set; }

    /// <summary>Looks for new things. A wait is only as exact as the time between two calls.</summary>
    public void Look(double played)
    {
        var news = Things().Where(known.Add).ToList();
        if (played - newestAt > LongestWait.Seconds)
            LongestWait = (played - newestAt, news.Count > 0 ? $"{news[0]} at {Milestone.Hours(played)}" : "the end");
        if (news.Count > 0)
            newestAt = played;
    }

    static IEnumerable<string> Things() =>
    [
        .. StationExpansionCatalog.entries.Where(entry => StationExpansions.IsOwned(entry.id)).Select(entry => entry.title),
        .. ActiveSet<Worker>.Snapshot([]).Where(worker => worker.IsOnDuty).Select(worker => worker.workerData.name),
        .. ActiveSet<Furniture>.Snapshot([]).Select(piece => piece.data.itemName),
        .. Catalogue.Items.Where(item => item is { furnitureType: null, isFuel: false } && item.levelToOrder <= The.Stars.level
            && (item.aisle != Aisles.Nowhere || StationExpansions.IsOwned(HarbourArea.Id))).Select(item => item.itemName),
        .. ShopRenovation.All.Where(shop => shop.Stars > 0).Select(shop => $"star {shop.Stars} of the {shop.Shop.Business.title}"),
    ];
}

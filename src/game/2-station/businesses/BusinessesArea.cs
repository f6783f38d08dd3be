namespace Tollaven;

/// <summary>The businesses that are for sale around the station.</summary>
public sealed class BusinessesArea : Area, IOnTablet
{
    public override DebugOption[] DebugOptions =>
    [
        new("Expansions", "own") { Value = () => Owned, Set = StationExpansions.Grant },
    ];

    public TabletEntry[] TabletEntries => [TabletExpandPage.Entry];

    public static string Owned => string.Join(", ",
        StationExpansionCatalog.entries.Select(entry => entry.id).Where(StationExpansions.IsOwned).DefaultIfEmpty("none"));

    public override void Reset() => StationExpansions.Reset();

    public override void Grow()
    {
        foreach (var entry in StationExpansionCatalog.entries)
            StationExpansions.Grant(entry.id);
    }
}

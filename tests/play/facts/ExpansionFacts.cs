namespace Tollaven.Play;

sealed class ExpansionFacts : IFacts
{
    public Fact[] All =>
    [
        new("owned", _ => BusinessesArea.Owned),
        new("businesses", _ => StationExpansionCatalog.entries.Count(entry => StationExpansions.IsOwned(entry.id))),
    ];
}

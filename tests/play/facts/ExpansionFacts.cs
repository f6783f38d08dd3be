namespace Tollaven.Play;

sealed class ExpansionFacts : IFacts
{
    public Fact[] All =>
    [
        new("owned", _ => BusinessesArea.Owned),
    ];
}

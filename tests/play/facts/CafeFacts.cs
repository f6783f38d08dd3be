namespace Tollaven.Play;

sealed class CafeFacts : IFacts
{
    public Fact[] All =>
    [
        new("deck_guests", player => player.Station!.InChildren<HarbourCafeDeck>().FirstOrDefault()?.Present ?? 0),
    ];
}

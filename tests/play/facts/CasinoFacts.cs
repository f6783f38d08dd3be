namespace Tollaven.Play;

sealed class CasinoFacts : IFacts
{
    public Fact[] All =>
    [
        new("scene", _ => CasinoSceneTravel.Whereabouts),
        new("guests", _ => Guests.Count(guest => guest.phase != CasinoCrowd.Phase.Away)),
        new("seated", _ => Guests.Count(guest => guest.view is { IsLive: true, IsSeated: true })),
    ];

    static IEnumerable<CasinoCrowd.Visitor> Guests => Place.Current?.Get<CasinoCrowd>()?.Visitors ?? [];
}

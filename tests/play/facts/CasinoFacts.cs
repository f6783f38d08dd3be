namespace Tollaven.Play;

sealed class CasinoFacts : IFacts
{
    public Fact[] All =>
    [
        new("scene", _ => CasinoSceneTravel.Whereabouts),
    ];
}

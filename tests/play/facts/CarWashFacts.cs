namespace Tollaven.Play;

sealed class CarWashFacts : IFacts
{
    public Fact[] All =>
    [
        new("washes", _ => CarWash.Active?.Washes ?? 0),
        new("wash", _ => CarWash.Active?.Current?.stage.ToString() ?? "none"),
        new("foam", _ => MathF.Round(CarWash.Active?.Current?.foam ?? 0, 2)),
        new("rinse", _ => MathF.Round(CarWash.Active?.Current?.rinse ?? 0, 2)),
        new("washer", _ => CarWash.Active?.washer.state.ToString() ?? "none"),
    ];
}

namespace Tollaven;

/// <summary>The shop across the road: renovated star by star, it pays rent.</summary>
public sealed class CoffeeShopArea : Area
{
    const string List = "upgrade list", Report = "away report";

    public override KeyBinding[] Keys =>
    [
        new("upgrade", "R"),
        new("all upgrades", "L"),
        .. Enumerable.Range(1, CoffeeShopRenovation.stations.Length).Select(n => new KeyBinding($"upgrade {n}", $"{n}") { In = List }),
        new("collect rent", "1", "Keypad 1") { In = Report },
        new("collect rent twice", "2", "Keypad 2") { In = Report },
    ];

    public override DebugOption[] DebugOptions =>
        [new("Coffee shop", "renovate") { Value = () => CoffeeShopRenovation.Active?.StarDigits, Set = Renovate }];

    public override void Grow() => Renovate("3333");

    static void Renovate(string digits)
    {
        StationExpansions.Grant(StationExpansions.CoffeeShop);
        CoffeeShopRenovation.Active?.Renovate(digits);
    }
}

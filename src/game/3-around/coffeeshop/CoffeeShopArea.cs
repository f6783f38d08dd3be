using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>The coffee shop across the road. It pays rent, and more of it with each star that the player buys.</summary>
public sealed class CoffeeShopArea : Area, IBusiness
{
    public const string Id = "coffee_shop";

    public Entry Business { get; } = new(Id, "Coffee Shop", 17, 10000, "Renovate the shop across the road and collect its rent.",
        new("StarWhite", $"{CoffeeShopRenovation.stations.Length * CoffeeShopRenovation.MaxStars} upgrades"),
        new("CheckWhite", "Rent while you are away"), new("Person", "Guests and a barista"))
    {
        theme = "#00704A",
        isRentedOut = true,
        signBand = 0.55f,
        lines = new("You can afford a coffee shop now. Tap the shop button to open your tablet.",
            new("UNLOCK THE COFFEE SHOP", "Tap Unlock to buy the old café across the road. Do it up and rent it out.")),
    };

    public void Build(Station station) => StationCoffeeShop.Build(station);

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
        StationExpansions.Grant(CoffeeShopArea.Id);
        CoffeeShopRenovation.Active?.Renovate(digits);
    }
}

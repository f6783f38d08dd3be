namespace Tollaven;

/// <summary>The bakery across the road.</summary>
public sealed class BakeryArea() : ShopArea(shop)
{
    public const string Id = "bakery";

    const int Oven = 2; // station

    static readonly RentedShop shop = new(
        new(Id, "Bakery", 20, 13000, "Fresh bread from the oven across the road.",
            [.. RentedShop.Features, new("Person", "A baker at the counter")])
        {
            theme = "#C9973A",
            signBand = 0.68f,
            lines = new("You can afford a bakery now. Tap the shop button to open your tablet.",
                new("UNLOCK THE BAKERY", "Tap Unlock to buy the old bakery across the road. Do it up and rent it out.")),
        },
        "BUNDALOU", "bakery",
        new("Room", "Dining Room", [600, 1300, 1700], new(-2.2f, 2.75f, -1), new(-0.1f, 1.6f, -9)),
        new("Counter", "Counter", [700, 1600, 2000], new(-1.3f, 2.7f, -3.3f), new(1, 1.1f, -8.1f)),
        new("Oven", "Oven", [600, 1300, 1700], new(0, 2.7f, -7.2f), new(1.2f, 1.45f, -13.1f)),
        new("Bread", "Bread Shelves", [400, 1100, 1400], new(-2.4f, 2.4f, -2.6f), new(4.2f, 1.3f, -4.55f)))
    {
        BareRentCap = 1200,
        RentPerStar = 125,
        SignAt = new(1.65f, 2.35f, -0.348f),
        Keeper = "bakery/baker",
        Serves = new("cafes/pastry", "Bake", Needs: Oven),
        OpenToast = "Bundalou is open!",
        Visit = new("VISIT YOUR BAKERY", "Walk across the road to your bakery. Its upgrades show when you get there."),
        CloseTablet = "Close the tablet. Your bakery is across the road.",
    };
}

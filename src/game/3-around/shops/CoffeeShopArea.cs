namespace Tollaven;

/// <summary>The coffee shop across the road.</summary>
public sealed class CoffeeShopArea() : ShopArea(shop)
{
    public const string Id = "coffee_shop";

    static readonly RentedShop shop = new(
        new(Id, "Coffee Shop", 16, 10000, "Renovate the old café across the road and collect its rent.",
            [.. RentedShop.Features, new("Person", "Guests and a barista")])
        {
            theme = "#00704A",
            signBand = 0.55f,
            lines = new("You can afford a coffee shop now. Tap the shop button to open your tablet.",
                new("UNLOCK THE COFFEE SHOP", "Tap Unlock to buy the old café across the road. Do it up and rent it out.")),
        },
        "RODIDIZU COFFEE", "coffeeshop",
        new("Room", "Dining Room", [400, 1200, 1500], new(-2.2f, 2.75f, -1), new(-0.1f, 1.6f, -9)),
        new("Counter", "Counter", [500, 1500, 1750], new(-1.3f, 2.75f, -6.2f), new(1.8f, 1.1f, -8.6f)),
        new("Coffee", "Coffee Bar", [400, 1200, 1500], new(2.1f, 2.5f, -11), new(4.05f, 1.9f, -8.9f)),
        new("Case", "Pastry Case", [300, 1000, 1250], new(-0.9f, 2.2f, -4.5f), new(1.5f, 1.2f, -5.5f)))
    {
        SavedAs = "CoffeeShop.",
        Keeper = "cafes/barista",
        Serves = new("cafes/coffee_cup", "Brew", Sounds.espresso),
        OpenToast = "Rodidizu Coffee is open!",
        Visit = new("VISIT YOUR COFFEE SHOP", "Walk across the road to your coffee shop. Its upgrades show when you get there."),
        CloseTablet = "Close the tablet. Your coffee shop is across the road.",
    };
}

using System.Numerics;

namespace Tollaven;

public sealed partial class CoffeeShopRenovation
{
    /// <summary>A part of the shop that can be renovated star by star.</summary>
    /// <param name="prices">The price of each star.</param>
    /// <param name="shotEye">Where the camera is during the cut-scene, relative to the shop.</param>
    /// <param name="shotAt">What the camera looks at, relative to the shop.</param>
    public sealed record Station(string key, string title, int[] prices, Vector3 shotEye, Vector3 shotAt);

    /// <summary>Saved games store the stars in this order, so don't change it.</summary>
    public static readonly Station[] stations =
    [
        new("Room", "Dining Room", [400, 1200, 1500], new(-2.2f, 2.75f, -1), new(-0.1f, 1.6f, -9)),
        new("Counter", "Counter", [500, 1500, 1750], new(-1.3f, 2.75f, -6.2f), new(1.8f, 1.1f, -8.6f)),
        new("Coffee", "Coffee Bar", [400, 1200, 1500], new(2.1f, 2.5f, -11), new(4.05f, 1.9f, -8.9f)),
        new("Case", "Pastry Case", [300, 1000, 1250], new(-0.9f, 2.2f, -4.5f), new(1.5f, 1.2f, -5.5f)),
    ];
}

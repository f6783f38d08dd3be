using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The picture of a load of fuel. The more litres, the higher the pile of barrels.</summary>
sealed class FuelPackArtwork : Element
{
    /// <summary>
    /// Centre and size of each barrel, as shares of the picture, measured from its lower left corner. The upper row is behind the lower
    /// one.
    /// </summary>
    static readonly (int FromLitres, (float X, float Y, float Share)[] Barrels)[] piles =
    [
        (200, [(0.17f, 0.65f, 0.40f), (0.39f, 0.68f, 0.40f), (0.61f, 0.68f, 0.40f), (0.83f, 0.65f, 0.40f),
            (0.25f, 0.39f, 0.46f), (0.50f, 0.41f, 0.46f), (0.75f, 0.39f, 0.46f)]),
        (100, [(0.22f, 0.63f, 0.48f), (0.50f, 0.67f, 0.48f), (0.78f, 0.63f, 0.48f),
            (0.34f, 0.40f, 0.55f), (0.67f, 0.40f, 0.55f)]),
        (50, [(0.32f, 0.58f, 0.72f), (0.68f, 0.45f, 0.72f)]),
        (0, [(0.50f, 0.52f, 0.90f)]),
    ];

    public FuelPackArtwork(OrderItemData data, Vector2 size) : base("Fuel quantity artwork")
    {
        foreach (var (x, y, share) in Array.Find(piles, pile => data.fuelAmount >= pile.FromLitres).Barrels)
        {
            Add(TabletShopVisuals.Artwork(data.picture))
                .Put((x - share / 2) * size.X, (1 - y - share / 2) * size.Y, share * size.X, share * size.Y);
        }
    }
}

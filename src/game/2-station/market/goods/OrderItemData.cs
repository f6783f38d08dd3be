namespace Tollaven;

/// <summary>Where a product is found, on the order computer and on the shelves.</summary>
public enum Aisles { Nowhere, Snacks, Drinks, CarCare, Frozen, Marine }

/// <summary>
/// What can be ordered: a box of one product, a piece of furniture or a load of fuel. The player changes one thing about it, the price it
/// sells at.
/// </summary>
public sealed class OrderItemData(int number, string itemName, int levelToOrder, float unitPurchasePrice,
    float marketPrice, float maxUnitSalePrice, byte itemCount)
{
    readonly string priceKey = itemName + "UnitSalePrice";

    /// <summary>What saved games call it by, in boxes, on shelves and among orders.</summary>
    public readonly int number = number;
    /// <summary>What the player reads. It is saved with orders and prices, so it never changes.</summary>
    public readonly string itemName = itemName;
    public readonly int levelToOrder = levelToOrder;
    public readonly float unitPurchasePrice = unitPurchasePrice;
    /// <summary>What it sells at until the player decides.</summary>
    public readonly float marketPrice = marketPrice;
    public readonly float maxUnitSalePrice = MathF.Max(unitPurchasePrice, maxUnitSalePrice);
    /// <summary>Pieces in a box, litres in a load.</summary>
    public readonly byte itemCount = itemCount;
    public float deliveryTimeInSeconds { get; init; }
    /// <summary>The most that one purchase may hold.</summary>
    public int limit { get; init; } = int.MaxValue;
    /// <summary>Path of its picture.</summary>
    public required string picture { get; init; }

    public DeliveryItemType.ItemTypes itemType { get; init; }
    public Aisles aisle { get; init; }
    public Aisles harbourAisle { get; init; }

    public Furnitures.FurnitureTypes? furnitureType { get; init; }
    public byte plusStarWhenPlaced { get; init; }

    /// <summary>Each box of it goes into the cart for an advert, and is paid like any other.</summary>
    public bool isRV { get; init; }

    public bool isFuel { get; init; }
    public int fuelAmount { get; init; }

    /// <summary>What a customer pays for one; what the player gets back for furniture.</summary>
    public float unitSalePrice = marketPrice;

    /// <summary>The player watches an advert for it. A game without adverts sells it freely.</summary>
    public bool NeedsAdvert => isRV && Services.Settings.RewardedAds;
    /// <summary>The price of a whole box or load.</summary>
    public float BoxPrice => MathF.Round(unitPurchasePrice * itemCount, 2);
    /// <summary>Furniture is sold back at a fixed price.</summary>
    bool HasSalePrice => furnitureType == null;

    public void SaveSalePrice()
    {
        Game.Store.Set(priceKey, unitSalePrice);
        StationPreferenceBatch.Save();
    }

    public void LoadSalePrice()
    {
        if (!HasSalePrice)
            return;
        var saved = Game.Store.Get(priceKey, marketPrice);
        unitSalePrice = Math.Clamp(float.IsFinite(saved) ? saved : marketPrice, unitPurchasePrice, maxUnitSalePrice);
    }
}

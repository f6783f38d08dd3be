namespace Tollaven;

/// <summary>The section of a shop that has a product, on the tablet and on the shelves.</summary>
public enum Aisles { Nowhere, Snacks, Drinks, CarCare, Frozen, Marine }

/// <summary>
/// Something that can be ordered: a box of one product, a piece of furniture or a load of fuel. Only its sale price can change.
/// </summary>
public sealed class OrderItemData(int number, string itemName, int levelToOrder, float unitPurchasePrice,
    float marketPrice, float maxUnitSalePrice, byte itemCount)
{
    readonly string priceKey = itemName + "UnitSalePrice";

    /// <summary>Identifies the item in saved games: in boxes, on shelves and in orders.</summary>
    public readonly int number = number;
    /// <summary>The name that players see. It is saved with orders and prices, so it must never change.</summary>
    public readonly string itemName = itemName;
    public readonly int levelToOrder = levelToOrder;
    public readonly float unitPurchasePrice = unitPurchasePrice;
    /// <summary>The sale price until the player sets one.</summary>
    public readonly float marketPrice = marketPrice;
    public readonly float maxUnitSalePrice = MathF.Max(unitPurchasePrice, maxUnitSalePrice);
    /// <summary>Pieces in a box, or litres in a load.</summary>
    public readonly byte itemCount = itemCount;
    public float deliveryTimeInSeconds { get; init; }
    /// <summary>The most that the cart can hold of this item.</summary>
    public int limit { get; init; } = int.MaxValue;
    /// <summary>The path of the item's picture.</summary>
    public required string picture { get; init; }

    public DeliveryItemType.ItemTypes itemType { get; init; }
    public Aisles aisle { get; init; }
    public Aisles harbourAisle { get; init; }

    public Furnitures.FurnitureTypes? furnitureType { get; init; }
    public byte plusStarWhenPlaced { get; init; }

    /// <summary>True if the player has to watch an advert for each box and also pay for it.</summary>
    public bool isRV { get; init; }

    public bool isFuel { get; init; }
    public int fuelAmount { get; init; }

    /// <summary>What a customer pays for a piece or a litre. For furniture, what the player gets back.</summary>
    public float unitSalePrice = marketPrice;

    /// <summary>True if the player has to watch an advert to order it. Games without adverts sell it like any other product.</summary>
    public bool NeedsAdvert => isRV && Services.Settings.RewardedAds;
    /// <summary>Cost of a whole box or load.</summary>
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

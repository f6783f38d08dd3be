using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>One piece of a product: in a box, on a shelf, in a basket or on the counter.</summary>
public sealed class DeliveryItemType(OrderItemData data, MeshView body, MeshView? label) : Component
{
    /// <summary>Saved by name, which never changes.</summary>
    public enum ItemTypes
    {
        None, Chips, Coffee, Cola, Cookies, EnergyDrink, MotorOil, AirFreshener, IceCream, LemonSoda, RootBeer, Water, OrangeJuice, IcedTea,
        ChocoIceBar, FruitIcePop, IceCreamSandwich, ChocolateBar, PeanutButterCups, Nuts, BeefJerky, PotatoChips, BlueCola, PeanutBar,
        SportsDrink, CheeseSnacks, CitrusSoda, FruitCandy, PremiumEnergy, CrispyRiceBar, SnackMix, SpicedSoda, StackedChips, ChocolateMilk,
        MeatStick, FitnessEnergy, EnergyShot, IceBag, FishingLures, Sunscreen, GummyFish, FishCrackers, SunflowerSeeds, SparklingWater,
        MarineSpray, DuctTape,
    }

    // BlueCola is "product_blue_cola".
    static readonly string[] modelNames =
        [.. Enum.GetNames<ItemTypes>().Select(name => "product_" + JsonNamingPolicy.SnakeCaseLower.ConvertName(name))];
    static readonly Vector3?[] sizes = new Vector3?[modelNames.Length];

    public readonly OrderItemData data = data;
    public ItemTypes itemType => data.itemType;

    /// <summary>A shopper has chosen it and is on his way.</summary>
    public bool isHaveCustomer;
    /// <summary>Null in boxes, baskets, on the counter, and on its way to a shelf.</summary>
    public ShelfManager? currentShelf;
    /// <summary>It stands on a shelf and has stopped bouncing.</summary>
    public bool isResting;

    /// <summary>Its shape, without the label.</summary>
    public Mesh Mesh => body.Mesh;

    /// <summary>While it rests on a shelf, the cabinet draws it together with all the others.</summary>
    public bool DrawsItself
    {
        get => body.On;
        set
        {
            body.On = value;
            label?.On = value;
        }
    }

    /// <summary>Stands on its node, label to the front.</summary>
    public static Node Make(OrderItemData data)
    {
        var product = ModelOf(data.itemType).Make();
        product.Add(new DeliveryItemType(data, product.Get<MeshView>()!, product.Find("Label")?.Get<MeshView>()));
        return product;
    }

    /// <summary>How much room one takes: across, high, deep.</summary>
    public static Vector3 SizeOf(ItemTypes type) => sizes[(int)type] ??= ModelOf(type).Root.Mesh!.Bounds.Size;

    public static Model ModelOf(ItemTypes type) => Assets.Shipped.Model(modelNames[(int)type]);
}

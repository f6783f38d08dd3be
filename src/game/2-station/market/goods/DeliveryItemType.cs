using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>One piece of a product: in a box, on a shelf, in a basket or on the counter.</summary>
public sealed class DeliveryItemType(OrderItemData data, MeshView body, MeshView? label) : Component
{
    /// <summary>Saved by name, so names must never change.</summary>
    public enum ItemTypes
    {
        None, Chips, Coffee, Cola, Cookies, EnergyDrink, MotorOil, AirFreshener, IceCream, LemonSoda, RootBeer, Water, OrangeJuice, IcedTea,
        ChocoIceBar, FruitIcePop, IceCreamSandwich, ChocolateBar, PeanutButterCups, Nuts, BeefJerky, PotatoChips, BlueCola, PeanutBar,
        SportsDrink, CheeseSnacks, CitrusSoda, FruitCandy, PremiumEnergy, CrispyRiceBar, SnackMix, SpicedSoda, StackedChips, ChocolateMilk,
        MeatStick, FitnessEnergy, EnergyShot, IceBag, FishingLures, Sunscreen, GummyFish, FishCrackers, SunflowerSeeds, SparklingWater,
        MarineSpray, DuctTape,
    }

    // The model of BlueCola is called "product_blue_cola".
    static readonly string[] modelNames =
        [.. Enum.GetNames<ItemTypes>().Select(name => "product_" + JsonNamingPolicy.SnakeCaseLower.ConvertName(name))];
    static readonly Vector3?[] sizes = new Vector3?[modelNames.Length];

    public readonly OrderItemData data = data;
    public ItemTypes itemType => data.itemType;

    /// <summary>True if a shopper has reserved this piece.</summary>
    public bool isHaveCustomer;
    /// <summary>Null in boxes and baskets, on the counter, and on the way to a shelf.</summary>
    public ShelfManager? currentShelf;
    /// <summary>True if the piece is on a shelf and has stopped bouncing.</summary>
    public bool isResting;

    /// <summary>The mesh without the label.</summary>
    public Mesh Mesh => body.Mesh;

    /// <summary>False while the piece rests on a shelf, because the cabinet draws all its products together.</summary>
    public bool DrawsItself
    {
        get => body.On;
        set
        {
            body.On = value;
            label?.On = value;
        }
    }

    /// <summary>Creates a product. Its node is at the middle of the bottom, and the label faces the front.</summary>
    public static Node Make(OrderItemData data)
    {
        var product = ModelOf(data.itemType).Make();
        product.Add(new DeliveryItemType(data, product.Get<MeshView>()!, product.Find("Label")?.Get<MeshView>()));
        return product;
    }

    /// <summary>Width, height and depth in metres.</summary>
    public static Vector3 SizeOf(ItemTypes type) => sizes[(int)type] ??= ModelOf(type).Root.Mesh!.Bounds.Size;

    public static Model ModelOf(ItemTypes type) => Assets.Shipped.Model(modelNames[(int)type]);
}

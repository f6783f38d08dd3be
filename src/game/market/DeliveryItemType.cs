using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>One piece of a product: in a box, on a shelf, in a basket or on the counter.</summary>
public sealed class DeliveryItemType(OrderItemData data, MeshView body, MeshView? label) : Component
{
    /// <summary>Saved by name and by number: neither changes.</summary>
    public enum ItemTypes
    {
        None, Chips, Coffee, Cola, Cookies, EnergyDrink, MotorOil, AirFreshener, IceCream, LemonSoda, RootBeer, Water, OrangeJuice, IcedTea,
        ChocoIceBar, FruitIcePop, IceCreamSandwich, ChocolateBar, PeanutButterCups, Nuts, BeefJerky, PotatoChips, BlueCola, PeanutBar,
        SportsDrink, CheeseSnacks, CitrusSoda, FruitCandy, PremiumEnergy, CrispyRiceBar, SnackMix, SpicedSoda, StackedChips, ChocolateMilk,
        MeatStick, FitnessEnergy, EnergyShot, IceBag, FishingLures, Sunscreen, GummyFish, FishCrackers, SunflowerSeeds, SparklingWater,
        MarineSpray, DuctTape,
    }

    public enum Shown { Whole, WithoutLabel, AsPicture, Not }

    // BlueCola is "product_blue_cola".
    static readonly string[] modelNames = [.. Enum.GetNames<ItemTypes>().Select(name => "product_" + JsonNamingPolicy.SnakeCaseLower.ConvertName(name))];
    static readonly Vector3?[] sizes = new Vector3?[modelNames.Length];

    Node? front;

    public readonly OrderItemData data = data;
    public ItemTypes itemType => data.itemType;

    /// <summary>A shopper has chosen it and is on his way.</summary>
    public bool isHaveCustomer;
    /// <summary>Null in boxes, baskets, on the counter, and on its way to a shelf.</summary>
    public ShelfManager? currentShelf;

    /// <summary>Its shape, without the label.</summary>
    public Mesh Mesh => body.Mesh;

    /// <summary>On a shelf, no more of it is drawn than can be made out.</summary>
    public void Show(Shown how)
    {
        body.Visible = how is Shown.Whole or Shown.WithoutLabel;
        label?.Visible = how == Shown.Whole;
        if (how == Shown.AsPicture && front == null)
        {
            front = Node.Add(ProductFronts.Make(itemType));
            front.Position = new(0, 0, body.Mesh.Bounds.Most.Z * 0.8f);
        }
        front?.Active = how == Shown.AsPicture;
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

    public static Model ModelOf(ItemTypes type) => Game.App.Assets.Model(modelNames[(int)type]);
}

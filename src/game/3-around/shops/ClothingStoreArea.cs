namespace Tollaven;

/// <summary>The clothing store across the road.</summary>
public sealed class ClothingStoreArea() : ShopArea(shop)
{
    public const string Id = "clothing_store";

    static readonly RentedShop shop = new(
        new(Id, "Clothing Store", 21, 16000, "Beachwear and souvenirs for the summer guests.",
            [.. RentedShop.Features, new("Person", "A shop assistant")])
        {
            theme = "#B8644A",
            signBand = 0.55f,
            lines = new("You can afford a clothing store now. Tap the shop button to open your tablet.",
                new("UNLOCK THE CLOTHING STORE",
                    "Tap Unlock to buy the old shop across the road. Turn it into a clothing store and rent it out.")),
        },
        "OLASOLA", "clothes",
        new("Room", "Sales Floor", [800, 1600, 2200], new(-3.1f, 2.45f, -1), new(0.6f, 1.65f, -9)),
        new("Racks", "Clothes Racks", [1000, 2000, 2600], new(-2.4f, 2.6f, -3), new(4.2f, 1.3f, -7)),
        new("Beach", "Beach Corner", [800, 1600, 2200], new(-2.6f, 2.7f, -3.2f), new(1.2f, 1.2f, -6.7f)),
        new("Desk", "Fitting Rooms", [600, 1400, 1800], new(-2.1f, 2.6f, -6.4f), new(0.1f, 1.3f, -12.6f)))
    {
        BareRentCap = 2000,
        RentPerStar = 175,
        SignAt = new(-0.82f, 2.43f, -0.348f),
        Keeper = "clothes/seller",
        OpenToast = "Olasola is open!",
        Visit = new("VISIT YOUR CLOTHING STORE", "Walk across the road to your clothing store. Its upgrades show when you get there."),
        CloseTablet = "Close the tablet. Your clothing store is across the road.",
    };
}

namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound purchase = new("purchase");
    public static readonly Sound orderDeliveredSound = new("orderDeliveredSound");
    public static readonly Sound harbourDeliveredSound = new("harbourDeliveredSound", 0.65f);
    public static readonly Sound marketDoor = new("doorSlide", 0.4f);
    public static readonly Sound coolerDoor = new("doorSlide", 0.25f);
    public static readonly Sound boxPickUp = new("boxPickUp", 0.55f);
    public static readonly Sound boxOpen = new("boxOpen", 0.7f);
    public static readonly Sound boxClose = new("boxClose", 0.7f);
    public static readonly Sound boxSetDown = new("boxDrop", 0.6f);
    public static readonly Sound boxInBin = new("boxDrop", 0.8f);
    public static readonly Sound boxThrown = new("whoosh", 0.5f);
    public static readonly Sound boxTossedAway = new("whoosh", 0.35f);
    public static readonly Sound productOnShelf = new("productPlaced", 0.7f);
}

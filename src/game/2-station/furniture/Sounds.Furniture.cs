namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound furniturePlaced = new("furniturePlaced");
    public static readonly Sound furnitureLifted = new("boxPickUp");
    public static readonly Sound furnitureSnaps = new("tick", 0.5f);
}

namespace Tollaven;

/// <summary>The kinds of furniture and equipment a station can have. Their numbers are saved.</summary>
public static class Furnitures
{
    public enum FurnitureTypes { Shelf1, Shelf2, Shelf3, Shelf4, FuelStorage, GusPump, StarterBeverageCooler, EvCharger, SelfCheckout }
}

using static Tollaven.FirstDay;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>
/// Saves the events that the first day's steps wait for, each in the batch that saves the event itself. Does nothing after the first day.
/// </summary>
static class FirstDayNotes
{
    public static int MarketPaid => flags.Count("MarketPaid");
    public static bool IsStocked(OrderItemData data) => flags.Saved(StockedFlag(data));
    public static bool IsPriced(OrderItemData data) => flags.Saved(PriceFlag(data));

    static string StockedFlag(OrderItemData data) => data == chips ? "BoxStocked.Chips" : "BoxStocked.Cola";
    static string PriceFlag(OrderItemData data) => data == chips ? "Price.Chips" : "Price.Cola";

    public static void Listen()
    {
        Deeds.Hear<BoxStocked>(box => Note(box.Item == chips || box.Item == drink, StockedFlag(box.Item)));
        Deeds.Hear<PriceSet>(price => Note(price.Item == drink || price.Item == chips && price.Changed, PriceFlag(price.Item)));
        Deeds.Hear<CustomerPaid>(paid =>
        {
            if (paid.Counter is GasServicePointManager)
                Note(Active && paid.Counter == FirstCar.Counter, "FuelPaid");
            else if (IsAtRegister)
                flags.Save("MarketPaid", MarketPaid + 1);
        });
        Deeds.Hear<GoodsOrdered>(order => OrderPlaced(order.Item));
        Deeds.Hear<FuelOrdered>(order => OrderPlaced(order.Load));
        Deeds.Hear<DeliveryHurried>(delivery => Note(true, delivery.OfFuel ? "FuelSpeed" : "DrinkSpeed"));
    }

    public static void OrderPlaced(OrderItemData data)
    {
        Note(data == drink, "DrinkOrdered");
        Note(data.isFuel, "FuelOrdered");
        // A new snack counts at any time. Other goods only count after the first drinks, which are ordered one step earlier.
        Note(data.aisle == Aisles.Snacks && data != chips
            || data.itemType != DeliveryItemType.ItemTypes.None && Current is >= SpeedUpDrink and <= FuelCar, "MarketOrdered");
    }

    static void Note(bool happened, string flag)
    {
        if (happened && Active)
            flags.Save(flag);
    }
}

using Tollaven.Engine;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

// What the station asks while the first day runs, and what it tells. Afterwards nothing is held back and nothing is noted.
public sealed partial class StationOnboardingFlow
{
    const int LessonCustomers = 3;

    public static bool Active => SimulationOnboarding.Instance is { HasUnfinishedTutorial: true };

    /// <summary>The last step, once all are done.</summary>
    public static StationOnboardingStep.Kind Current =>
        Active && SimulationOnboarding.Instance!.Current is StationOnboardingStep step ? step.kind : ExitFuelRegister;

    public static bool HoldsDayEnd => Active;
    /// <summary>By day, the player fills his first car and meets the tanker. The clock nears this hour for as long as he reads.</summary>
    public static float Hour => Current switch
    {
        <= FuelCar => 12.5f,
        >= WaitForEmptyFuel => 16.5f,
        _ => 20, // his first payment for fuel comes last
    };
    /// <summary>No customers come by car or boat yet. Whoever wants a quiet forecourt later on can set it.</summary>
    public static bool HoldsTraffic { get => field || Active; set; }
    /// <summary>Until the first attendant is hired, the lessons tell when to order, so the HUD does not.</summary>
    public static bool HoldsStockWarning => Active || !StationExpansionOnboarding.FirstFuelerHired;
    /// <summary>They would take the very box, customer or car that a step waits for.</summary>
    public static bool HoldsStaff => Active;
    /// <summary>The player stays at the register for his first customers, who are quick and buy little.</summary>
    public static bool HoldsRegister => Current is >= EnterRegister and <= ExitRegister;
    public static bool AllowsEmptyMarketRegister => HoldsRegister;
    public static bool AllowsEmptyFuelRegister => Active && Current is >= EnterFuelRegister and <= ExitFuelRegister;
    public static bool AllowsFuelRegisterEntry => !Active || AllowsEmptyFuelRegister;
    /// <summary>The plus buttons, the offers and the tasks.</summary>
    public static bool AllowsHudActions => Current > ExitRegister;
    /// <summary>The player has connected a tanker.</summary>
    public static bool HasRefuelled => flags.Saved("NozzleConnected");

    static int MarketPaid => flags.Count("MarketPaid");

    public static bool SuppressAutomaticPrice(OrderItemData data) => data == chips && Current < EnterRegister;

    /// <summary>The player learns to set a price, so the one that stands won't do.</summary>
    public static bool AsksForNewPrice(OrderItemData data) => data == chips && Current is (OpenChipsPrice or ChangeChipsPrice);

    public static bool MarketSpawnAllowed(int unpaid) =>
        Current > ExitRegister || Current >= EnterRegister && unpaid + MarketPaid < LessonCustomers;

    public static bool IsTutorialCar(Car car) => Current is FuelCar or AttachTruckNozzle && car == TutorialCar;

    public static bool BlocksFurniturePickup(Node furniture) =>
        Current is OpenChipsPrice or ChangeChipsPrice && furniture.Get<Cabinet>()?.shelves.Exists(shelf => shelf.data == chips) == true;

    /// <summary>The first pays cash, the second by card.</summary>
    public static PaymentType MarketPaymentType(PaymentType random) =>
        HoldsRegister && MarketPaid < 2 ? MarketPaid == 0 ? PaymentType.Cash : PaymentType.Card : random;

    /// <summary>In cents. The first hands over the next five dollars, so that there is change to give.</summary>
    public static int CashTender(int total, int random) => HoldsRegister && MarketPaid == 0 ? (total / 500 + 1) * 500 : random;

    // Each is heard in the batch that saves the deed.
    public static void Listen()
    {
        Deeds.Hear<BoxStocked>(box => ProductBoxStocked(box.Item));
        Deeds.Hear<PriceSet>(price => PriceCommitted(price.Item, price.Changed));
        Deeds.Hear<CustomerPaid>(paid =>
        {
            if (paid.Counter is GasServicePointManager fuelCounter)
                FuelPaymentCompleted(fuelCounter);
            else
                MarketPaymentCompleted();
        });
        Deeds.Hear<GoodsOrdered>(order => OrderPlaced(order.Item));
        Deeds.Hear<FuelOrdered>(order => OrderPlaced(order.Load));
        Deeds.Hear<DeliveryHurried>(delivery => DeliverySpedUp(delivery.OfFuel));
    }

    static void ProductBoxStocked(OrderItemData data) => Note(data == chips || data == drink, StockedFlag(data));

    static void PriceCommitted(OrderItemData data, bool changed) => Note(data == drink || data == chips && changed, PriceFlag(data));

    static void MarketPaymentCompleted()
    {
        if (HoldsRegister)
            flags.Save("MarketPaid", MarketPaid + 1);
    }

    static void FuelPaymentCompleted(GasServicePointManager register) => Note(Active && register == FuelRegister, "FuelPaid");

    static void OrderPlaced(OrderItemData data)
    {
        Note(data == drink, "DrinkOrdered");
        Note(data.isFuel, "FuelOrdered");
        // The first drinks are ordered a step before.
        Note(data.itemType != DeliveryItemType.ItemTypes.None && Current is >= SpeedUpDrink and <= FuelCar, "MarketOrdered");
    }

    static void DeliverySpedUp(bool fuelDelivery) => Note(true, fuelDelivery ? "FuelSpeed" : "DrinkSpeed");

    static void Note(bool happened, string flag)
    {
        if (happened && Active)
            flags.Save(flag);
    }
}

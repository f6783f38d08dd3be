using Tollaven.Engine;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

// What the station asks while the first day runs, and what it tells. Afterwards nothing is held back and nothing is noted.
public sealed partial class StationOnboardingFlow
{
    const int LessonCustomers = 3;

    public static bool Active => SimulationOnboarding.Instance is { HasUnfinishedTutorial: true };

    /// <summary>The step that the player is at, or the last one when all are done.</summary>
    public static StationOnboardingStep.Kind Current =>
        Active && SimulationOnboarding.Instance!.Current is StationOnboardingStep step ? step.kind : ExitFuelRegister;

    /// <summary>By day, the player fills his first car and meets the tanker. The clock nears this hour for as long as he reads.</summary>
    static float Hour => Current switch
    {
        <= FuelCar => 12.5f,
        >= WaitForEmptyFuel => 16.5f,
        _ => 20, // his first payment for fuel comes last
    };
    /// <summary>The player stays at the register for his first customers, who are quick and buy little.</summary>
    public static bool HoldsRegister => Current is >= EnterRegister and <= ExitRegister;
    public static bool AllowsEmptyFuelRegister => Active && Current is >= EnterFuelRegister and <= ExitFuelRegister;
    /// <summary>The player has connected a tanker.</summary>
    public static bool HasRefuelled => flags.Saved("NozzleConnected");

    static int MarketPaid => flags.Count("MarketPaid");

    /// <summary>The first pays cash, with the next five dollars, so that there is change to give; the second by card.</summary>
    static (PaymentType, int)? Arrange(int bill) => HoldsRegister
        ? MarketPaid switch { 0 => (PaymentType.Cash, (bill / 500 + 1) * 500), 1 => (PaymentType.Card, bill), _ => null }
        : null;

    static bool IsOnShow(Node furniture) => furniture.Get<Cabinet>()?.shelves.Exists(shelf => shelf.data == chips) == true;

    /// <summary>What the station keeps back until its owner has learnt to deal with it.</summary>
    public static void HoldBack()
    {
        CarManager.VisitsHeld.While(() => Active);
        OrderComputerUI.MoneyPacksHeld.While(() => Active); // they tell what to do with the money there is
        // They would take the very box, customer or car that a step waits for.
        Worker.AllHeld.While(() => Active);
        // Until the first attendant is hired, the lessons tell when to order.
        MarketStockHudWarning.Held.While(() => Active || !StationExpansionOnboarding.FirstFuelerHired);
        UIComponents.ActionsHeld.While(() => Current <= ExitRegister);
        CasinoIntroCoordinator.InvitationHeld.While(() => Active);

        ServicePointManager.OpensEarly.While(() => HoldsRegister);
        ServicePointManager.PlayerHeld.While(() => HoldsRegister && Current != ExitRegister);
        GasServicePointManager.OpensEarly.While(() => AllowsEmptyFuelRegister);
        GasServicePointManager.Closed.While(() => Active && !AllowsEmptyFuelRegister);
        CheckoutCounter.Arranged = Arrange;

        CustomerSpawner.LessonRuns.While(() => HoldsRegister);
        CustomerSpawner.Held.While(unpaid => Current < EnterRegister || Current <= ExitRegister && unpaid + MarketPaid >= LessonCustomers);
        Car.FillsFast.While(car => Current is FuelCar or AttachTruckNozzle && car == TutorialCar);
        ProductSettings.QuestionHeld.While(data => data == chips && Current < EnterRegister);
        // The player learns to set a price, so the one that stands won't do.
        ProductSettings.ChangeWanted.While(data => data == chips && Current is OpenChipsPrice or ChangeChipsPrice);
        TakeFurnitureBack.Held.While(furniture => Current is OpenChipsPrice or ChangeChipsPrice && IsOnShow(furniture));
    }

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

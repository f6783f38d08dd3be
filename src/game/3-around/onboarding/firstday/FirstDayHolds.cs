using Tollaven.Engine;
using static Tollaven.FirstDay;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>Holds back what new players can't deal with yet, such as customers' cars, and arranges their first payments.</summary>
static class FirstDayHolds
{
    const int LessonCustomers = 3;

    public static void Take()
    {
        CarManager.VisitsHeld.While(() => Active);
        OrderComputerUI.MoneyPacksHeld.While(() => Active); // the lessons say what to do if money is missing
        // Workers could take the very box, customer or car that a step waits for.
        Worker.AllHeld.While(() => Active);
        // Until the first attendant is hired, lessons say when to order.
        MarketStockHudWarning.Held.While(() => Active || !EquipmentLessons.FirstFuelerHired);
        UIComponents.ActionsHeld.While(() => Current <= ExitRegister);
        CasinoIntroCoordinator.InvitationHeld.While(() => Active);

        ServicePointManager.OpensEarly.While(() => IsAtRegister);
        ServicePointManager.PlayerHeld.While(() => IsAtRegister && Current != ExitRegister);
        GasServicePointManager.OpensEarly.While(() => IsAtFuelCounter);
        GasServicePointManager.Closed.While(() => Active && !IsAtFuelCounter);
        CheckoutCounter.Arranged = Arrange;

        CustomerSpawner.LessonRuns.While(() => IsAtRegister);
        CustomerSpawner.Held.While(unpaid => Current < EnterRegister
            || Current <= ExitRegister && unpaid + FirstDayNotes.MarketPaid >= LessonCustomers);
        Car.FillsFast.While(car => Current is FuelCar or AttachTruckNozzle && car == FirstCar.AtPump);
        ProductSettings.QuestionHeld.While(data => data == chips && Current < EnterRegister);
        // The player is meant to change the price, so they can't just confirm the current one.
        ProductSettings.ChangeWanted.While(data => data == chips && Current is OpenChipsPrice or ChangeChipsPrice);
        TakeFurnitureBack.Held.While(furniture => Current is OpenChipsPrice or ChangeChipsPrice && HoldsChips(furniture));
    }

    /// <summary>
    /// The first customer pays cash, rounded up to the next five dollars, so that there is change to give. The second pays by card.
    /// </summary>
    static (PaymentType, int)? Arrange(int bill) => !IsAtRegister ? null : FirstDayNotes.MarketPaid switch
    {
        0 => (PaymentType.Cash, (bill / 500 + 1) * 500),
        1 => (PaymentType.Card, bill),
        _ => null,
    };

    static bool HoldsChips(Node furniture) => furniture.Get<Cabinet>()?.shelves.Exists(shelf => shelf.data == chips) == true;
}

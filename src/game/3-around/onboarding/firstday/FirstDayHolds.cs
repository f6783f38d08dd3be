using Tollaven.Engine;
using static Tollaven.FirstDay;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>What the station keeps back until its owner has learnt to deal with it. After the first day, that is nothing.</summary>
static class FirstDayHolds
{
    const int LessonCustomers = 3;

    public static void Take()
    {
        CarManager.VisitsHeld.While(() => Active);
        OrderComputerUI.MoneyPacksHeld.While(() => Active); // the lessons tell what to do with the money there is
        // They would take the very box, customer or car that a step waits for.
        Worker.AllHeld.While(() => Active);
        // Until the first attendant is hired, the lessons tell when to order.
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
        // The player learns to set a price, so the one that stands won't do.
        ProductSettings.ChangeWanted.While(data => data == chips && Current is OpenChipsPrice or ChangeChipsPrice);
        TakeFurnitureBack.Held.While(furniture => Current is OpenChipsPrice or ChangeChipsPrice && IsOnShow(furniture));
    }

    /// <summary>The first pays cash, with the next five dollars, so that there is change to give; the second by card.</summary>
    static (PaymentType, int)? Arrange(int bill) => !IsAtRegister ? null : FirstDayNotes.MarketPaid switch
    {
        0 => (PaymentType.Cash, (bill / 500 + 1) * 500),
        1 => (PaymentType.Card, bill),
        _ => null,
    };

    static bool IsOnShow(Node furniture) => furniture.Get<Cabinet>()?.shelves.Exists(shelf => shelf.data == chips) == true;
}

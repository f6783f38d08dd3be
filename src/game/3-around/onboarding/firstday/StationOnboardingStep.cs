namespace Tollaven;

/// <summary>One step of the first day. <see cref="StationOnboardingFlow"/> runs it.</summary>
public sealed class StationOnboardingStep(StationOnboardingStep.Kind kind, StationOnboardingFlow flow) : SimulationTutorial
{
    public enum Kind
    {
        Look, Walk, TakeChips, StockChips, OpenChipsPrice, ChangeChipsPrice,
        EnterRegister, CashCustomer, CardCustomer, ThirdCustomer, ExitRegister,
        OrderDrink, SpeedUpDrink, TakeDrink, StockDrink, DrinkPrice,
        FuelCar, EnterFuelRegister, FuelPayment, ExitFuelRegister,
        WaitForEmptyFuel, OrderFuel, SpeedUpFuel, TakeTruckNozzle, AttachTruckNozzle,
    }

    /// <summary>
    /// All steps in their order. The tanks run dry while the player fills the first car, so its driver pays last. Saved games contain an
    /// index into this list.
    /// </summary>
    public static readonly Kind[] Order =
        [.. Enum.GetValues<Kind>().OrderBy(kind => kind is >= Kind.EnterFuelRegister and <= Kind.ExitFuelRegister)];

    public readonly Kind kind = kind;

    public override string StepId => kind.ToString();

    public override bool AllowsScreen(string view) => IsGameplay(view) || flow.AllowsScreen(view);

    public override void Do()
    {
        if (!flow.Tick(kind))
            return;
        The.Guidance.HideGuidance();
        The.Guidance.Presentation.helper.Cheer();
        The.Lessons.NextTutorial(this);
    }
}

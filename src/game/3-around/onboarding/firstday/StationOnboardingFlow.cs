using Tollaven.Engine;
using static Tollaven.FirstDay;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>
/// The script of the first day. In every frame, the current step looks at the station, shows what to do next, and returns true once it is
/// done. So players can do things early, undo them or restart the game, and still get the right instructions.
/// </summary>
public sealed class StationOnboardingFlow : Component
{
    const double ControlHintTime = 2; // seconds that the hint stays after the first try

    readonly FirstOrders orders = new();
    readonly FirstGoods goods;
    readonly FirstCustomers customers = new();
    readonly MarketFreePlay freePlay;
    readonly FirstCar car = new();
    readonly FirstTanker tanker = new();
    double? controlLessonCompletedAt;

    /// <param name="starterBoxPoint">Where the first box of goods stands.</param>
    public StationOnboardingFlow(Spot starterBoxPoint)
    {
        goods = new(starterBoxPoint, orders);
        freePlay = new(orders);
    }

    /// <summary>
    /// The clock slows down towards this hour until the step is done. So even slow readers see the first car and the tanker by daylight.
    /// </summary>
    static float Hour => Current switch
    {
        <= FuelCar => 12.5f,
        >= WaitForEmptyFuel => 16.5f,
        _ => 20, // the payment for fuel is the last lesson
    };

    protected override void Created() => The.Day.lingersAt = static () => Active ? Hour : null;

    protected override void Started() => goods.LeaveStarterBox();

    protected override void Update()
    {
        if (Active && The.Fuel.truck.IsUnloading)
            flags.Save("NozzleConnected");
    }

    /// <summary>
    /// True if guidance continues while this window is open. On the tablet, it does from the first order on, except during free play.
    /// </summary>
    public bool AllowsScreen(string view) => view switch
    {
        "price_setting" => Current is OpenChipsPrice or ChangeChipsPrice or StockDrink or DrinkPrice,
        "shop" => Current >= OrderDrink && freePlay.AllowsTablet,
        _ => false,
    };

    /// <summary>Runs one frame of a step. Returns true when it is done.</summary>
    public bool Tick(StationOnboardingStep.Kind kind)
    {
        if (The.Player.State == SimulationPlayer.States.EnteringServicePoint)
            return false;
        var isDone = kind switch
        {
            StationOnboardingStep.Kind.Look => TryControls(right: true, The.Player.lookZone.RotationActive),
            Walk => TryControls(right: false, The.Player.playerScript.CurrentSpeed > 0),
            TakeChips => goods.Take(chips),
            StockChips => goods.Stock(chips),
            OpenChipsPrice => true,
            ChangeChipsPrice => goods.SetPrice(chips, requireChange: true),
            EnterRegister => customers.GoToRegister(),
            CashCustomer or CardCustomer or ThirdCustomer => customers.Serve(kind - EnterRegister),
            ExitRegister => CounterGuide.LeaveRegister(),
            OrderDrink => flags.Saved("DrinkOrdered") || orders.GuideDrink(),
            SpeedUpDrink => orders.HurryDrink(),
            TakeDrink => goods.Take(drink),
            StockDrink => goods.Stock(drink),
            DrinkPrice => goods.SetPrice(drink, requireChange: false),
            FuelCar => !freePlay.Runs() && car.Fill(pauseForRefill: true),
            WaitForEmptyFuel => car.Fill(pauseForRefill: true),
            OrderFuel => flags.Saved("FuelOrdered") || orders.GuideFuel(),
            SpeedUpFuel => tanker.Hurry(),
            TakeTruckNozzle => tanker.FetchHose(),
            AttachTruckNozzle => tanker.ConnectHose() && car.Fill(pauseForRefill: false),
            EnterFuelRegister => car.GoToCounter(),
            FuelPayment => car.ServeDriver(),
            _ => CounterGuide.Leave(FirstCar.Counter, "BACK TO YOUR STATION", "Tap the exit button to keep serving customers."),
        };
        orders.PutTabletAway();
        return isDone;
    }

    bool TryControls(bool right, bool performed)
    {
        The.Guidance.Presentation.ShowControls(right);
        if (performed)
            controlLessonCompletedAt ??= App.Real.Now;
        if (controlLessonCompletedAt is not { } since || App.Real.Now < since + ControlHintTime)
            return false;
        controlLessonCompletedAt = null;
        return true;
    }
}

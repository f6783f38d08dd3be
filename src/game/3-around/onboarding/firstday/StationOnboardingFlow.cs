using Tollaven.Engine;
using static Tollaven.FirstDay;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>
/// The script of the first day. Each step looks at the station as it is and says what is due; it is true once it is done. So a player
/// who runs ahead, undoes something or leaves the game finds the helper where he is himself.
/// </summary>
public sealed class StationOnboardingFlow : Component
{
    const double TriesControlsFor = 2;

    readonly FirstOrders orders = new();
    readonly FirstGoods goods;
    readonly FirstCustomers customers = new();
    readonly MarketFreePlay freePlay;
    readonly FirstCar car = new();
    readonly FirstTanker tanker = new();
    double? controlLessonCompletedAt;

    /// <param name="starterBoxPoint">Where the first goods wait for the player.</param>
    public StationOnboardingFlow(Spot starterBoxPoint)
    {
        goods = new(starterBoxPoint, orders);
        freePlay = new(orders);
    }

    /// <summary>By day, the player fills his first car and meets the tanker. The clock nears this hour for as long as he reads.</summary>
    static float Hour => Current switch
    {
        <= FuelCar => 12.5f,
        >= WaitForEmptyFuel => 16.5f,
        _ => 20, // his first payment for fuel comes last
    };

    protected override void Created() => The.Day.lingersAt = static () => Active ? Hour : null;

    protected override void Started() => goods.LeaveStarterBox();

    protected override void Update()
    {
        if (Active && The.Fuel.truck.IsUnloading)
            flags.Save("NozzleConnected");
    }

    /// <summary>Once the tablet has been shown to him, the helper stays with him there, except in his free time.</summary>
    public bool AllowsScreen(string view) => view switch
    {
        "price_setting" => Current is OpenChipsPrice or ChangeChipsPrice or StockDrink or DrinkPrice,
        "shop" => Current >= OrderDrink && freePlay.AllowsTablet,
        _ => false,
    };

    /// <summary>True when the step is done.</summary>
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
        if (controlLessonCompletedAt is not { } since || App.Real.Now < since + TriesControlsFor)
            return false;
        controlLessonCompletedAt = null;
        return true;
    }
}

using Tollaven.Engine;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>
/// The script of the first day. Each step looks at the station as it is and says what is due; it is true once it is done. So a player
/// who runs ahead, undoes something or leaves the game finds the helper where he is himself.
/// </summary>
public sealed partial class StationOnboardingFlow(Spot starterBoxPoint) : Singleton<StationOnboardingFlow>
{
    public const string Prefix = "StationOnboarding.v1.";
    const double TriesControlsFor = 2;

    public static readonly OrderItemData chips = Catalogue.Find(DeliveryItemType.ItemTypes.Chips)!;
    public static readonly OrderItemData drink = Catalogue.Find(DeliveryItemType.ItemTypes.Cola)!;
    public static readonly OrderItemData fuel = Catalogue.AnyFuel;
    static readonly LessonFlags flags = new(Prefix);

    double? controlLessonCompletedAt;

    static Guidance Guidance => SimulationOnboarding.Instance!.Guidance;
    double Now => App.Real.Now;

    /// <summary>Before the station is built. Whoever has played before there were lessons needs none for his first day.</summary>
    public static void SetUp(Store store)
    {
        if (store.Has(flags.Key("Initialized")))
            return;
        store.Set(flags.Key("Initialized"), true);
        if (!store.Has("Day") && !CasinoIntroCoordinator.HasReachedIntro)
            return;
        SaveCompleted(store);
        store.Set(flags.Key("NozzleConnected"), true); // he is invited like everybody else
        store.Set(StationEndDayOnboarding.SaveKey, store.Get("Day", 1) > 1);
    }

    /// <summary>No tanker comes by itself, so the player starts with fuel for some cars.</summary>
    public static void SaveCompleted(Store store)
    {
        const int FuelWithoutLessons = 50;
        store.Set(flags.Key("Initialized"), true);
        store.Set(SimulationOnboarding.SaveKey, StationOnboardingStep.Order.Length);
        store.Set(FuelManager.CurrentFuelKey, store.Get(FuelManager.CurrentFuelKey, FuelWithoutLessons));
    }

    protected override void Created()
    {
        base.Created();
        The.Day.lingersAt = static () => Active ? Hour : null;
    }

    protected override void Started()
    {
        if (!App.Store.Has(StarterKey))
            CreateStarterBox();
    }

    protected override void Update()
    {
        if (Active && Truck.IsUnloading)
            flags.Save("NozzleConnected");
    }

    /// <summary>Once the tablet has been shown to him, the helper stays with him there, except in his free time.</summary>
    public bool AllowsScreen(string view) => view switch
    {
        "price_setting" => Current is OpenChipsPrice or ChangeChipsPrice or StockDrink or DrinkPrice,
        "shop" => Current >= OrderDrink && (!IsFreePlayOpen || snackOrderOpen || justOrderedSnack),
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
            TakeChips => TakeBox(chips),
            StockChips => Stock(chips),
            OpenChipsPrice => true,
            ChangeChipsPrice => SetPrice(chips, requireChange: true),
            EnterRegister => GoToRegister(),
            CashCustomer or CardCustomer or ThirdCustomer => ServeMarket(kind - EnterRegister),
            ExitRegister => LeaveRegister(),
            OrderDrink => flags.Saved("DrinkOrdered") || GuideDrinkOrder(),
            SpeedUpDrink => HurryDrink(),
            TakeDrink => TakeBox(drink),
            StockDrink => Stock(drink),
            DrinkPrice => SetPrice(drink, requireChange: false),
            FuelCar => !MarketFreePlay() && FuelVehicle(pauseForRefill: true),
            WaitForEmptyFuel => FuelVehicle(pauseForRefill: true),
            OrderFuel => flags.Saved("FuelOrdered") || GuideFuelOrder(),
            SpeedUpFuel => HurryTruck(),
            TakeTruckNozzle => FetchHose(),
            AttachTruckNozzle => ConnectHose() && FuelVehicle(pauseForRefill: false),
            EnterFuelRegister => GoToFuelCounter(),
            FuelPayment => ServeFuel(),
            _ => LeaveCounter(FuelRegister, "BACK TO YOUR STATION", "Tap the exit button to keep serving customers."),
        };
        if (The.Orders.orderComputerUI.isOpen && !isOrdering)
        {
            Guidance.HideGuidance();
            Guidance.CloseTablet();
        }
        isOrdering = false;
        justOrderedSnack &= The.Orders.orderComputerUI.isOpen;
        return isDone;
    }

    bool TryControls(bool right, bool performed)
    {
        Guidance.Presentation.ShowControls(right);
        if (performed)
            controlLessonCompletedAt ??= Now;
        if (controlLessonCompletedAt is not { } since || Now < since + TriesControlsFor)
            return false;
        controlLessonCompletedAt = null;
        return true;
    }
}

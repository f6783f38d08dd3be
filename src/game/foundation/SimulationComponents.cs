using Tollaven.Engine;

namespace Tollaven;

/// <summary>The game's managers, and the times that everybody keeps to.</summary>
public sealed class SimulationGameComponents : Singleton<SimulationGameComponents>
{
    public SimulationMoneyManager moneyManager = null!;
    public EnergyManager energyManager = null!;
    public StarManager starManager = null!;
    public NotificationManager notificationManager = null!;

    /// <summary>Seconds to set a thing or a box down.</summary>
    public readonly float settingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a box to jump into a hand.</summary>
    public readonly float gettingStackTimeInSeconds = 0.3f;
    /// <summary>Seconds for a product to hop onto the counter, and until the counter asks whether it was the last.</summary>
    public readonly float passingProductInPaymentTimeInSeconds = 0.3f;
    public readonly float passingProductInPaymentIntervalTimeInSeconds = 0.35f;
}

/// <summary>Who is who at the station. The scene fills it in while it is built.</summary>
public sealed class SimulationSceneComponents : Singleton<SimulationSceneComponents>
{
    public SimulationPlayerComponents playerComponents = null!;
    public UIComponents uiComponents = null!;
    public DayNightCycle dayNightCycle = null!;
    public DayStatistics dayStatistics = null!;
    public GameTaskManager gameTaskManager = null!;
    public BoxSaveLoad boxSaveLoad = null!;
    public CabinetSaveLoad cabinetSaveLoad = null!;
    public ServicePointManager servicePoint = null!;
    public BoxButtons boxButtons = null!;
    public GasServicePointManager gasServicePointFirst = null!, gasServicePointSecond = null!;
    public FuelStorageSaveLoad fuelStorageSaveLoad = null!;
    public FuelPumpButtons pumpButtons = null!;
    public BoxInformationUI boxInformationUI = null!;
    /// <summary>A drag turns the view: taps on things don't count.</summary>
    public bool rotationActive;
}

/// <summary>The player, his eye and what he carries.</summary>
public sealed class SimulationPlayerComponents : Component
{
    public Node player = null!;
    public SimulationPlayer playerScript = null!;
    public Node playerCamera = null!;
    public FirstPersonController controller = null!;
    public TargetLookControl rayController = null!;
    public SimulationRotation lookZone = null!;
    public CleaningBrush cleaningBrush = null!;

    /// <summary>Before the eye, where boxes are carried.</summary>
    public Node stackParent = null!;
    public ProductBox? playersCurrentProductBoxInHand { get; private set; }
    public bool IsHaveProductBoxInHand => playersCurrentProductBoxInHand != null;
    /// <summary>The next product to leave the box; null until the box has arrived in the hands.</summary>
    public DeliveryItemType? playersHandItem => handItemArrived && playersCurrentProductBoxInHand is { IsBoxEmpty: false } box ? box.items[^1] : null;
    bool handItemArrived;

    public void SetProductBoxInHand(ProductBox? box)
    {
        (playersCurrentProductBoxInHand, handItemArrived) = (box, false);
        if (box == null)
            SimulationSceneComponents.Instance!.boxButtons.CloseButtonsForProductBox();
    }

    public void HandItemArrived()
    {
        handItemArrived = true;
        SimulationSceneComponents.Instance!.boxButtons.OpenButtonsForProductBox();
    }
}

/// <summary>The station's HUD. A block whose feature is not there yet is out of sight until somebody tells it something.</summary>
public sealed class UIComponents : Component
{
    public ClickableUIList clickableUIList = null!;

    public DayBlock day = null!;
    public FuelBlock fuel = null!;
    public LevelBlock level = null!;
    public Wallet cash = null!, energy = null!, chips = null!;
    public Launcher shop = null!, harbour = null!, offer = null!, vip = null!;
    public HudButton settings = null!;
    /// <summary>Leads to what a lesson is about.</summary>
    public ItemPointer itemPointer = null!;
    /// <summary>Tells of earned stars.</summary>
    public GainExpCanvas expGainingCanvas = null!;
    /// <summary>Below the blocks, for the task of the day.</summary>
    public Element taskPlace = null!;
    /// <summary>In the middle above, for what ends the day.</summary>
    public Element topPlace = null!;
}

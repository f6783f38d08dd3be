namespace Tollaven;

/// <summary>Who is who at the station. The scene fills it in while it is built.</summary>
public sealed class SimulationSceneComponents : Singleton<SimulationSceneComponents>
{
    public Place place = null!;
    public SimulationPlayerComponents playerComponents = null!;
    public UIComponents uiComponents = null!;
    public DayNightCycle dayNightCycle = null!;
    public MusicComponents musicComponents = null!;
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
    public ObjectPlacer objectPlacer = null!;
    public TakingBackFurnitureUI takingBackFurnitureUI = null!;
    /// <summary>A drag turns the view: taps on things don't count.</summary>
    public bool rotationActive;
}

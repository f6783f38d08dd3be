namespace Tollaven;

public static partial class The
{
    public static TollavenMarketComponents Shops => TollavenMarketComponents.Instance;
    public static ProductSettings Prices => ProductSettings.Instance;
    public static OrderComponents Orders => OrderComponents.Instance;
}

public sealed partial class SimulationSceneComponents
{
    public BoxSaveLoad boxSaveLoad = null!;
    public CabinetSaveLoad cabinetSaveLoad = null!;
    public BoxButtons boxButtons = null!;
    public BoxInformationUI boxInformationUI = null!;
}

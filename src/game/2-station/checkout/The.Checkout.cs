namespace Tollaven;

public static partial class The
{
    public static CheckoutPaymentScreens PaymentScreens => CheckoutPaymentScreens.Instance;
}

public sealed partial class SimulationSceneComponents
{
    public ServicePointManager servicePoint = null!;
    public GasServicePointManager gasServicePointFirst = null!, gasServicePointSecond = null!;
}

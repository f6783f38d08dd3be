namespace Tollaven;

public static partial class The
{
    public static AdaptiveFrameBudget FrameBudget => AdaptiveFrameBudget.Instance;
}

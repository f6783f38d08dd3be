namespace Tollaven;

public static partial class The
{
    public static WorkerHelperManager Staff => WorkerHelperManager.Instance;
}

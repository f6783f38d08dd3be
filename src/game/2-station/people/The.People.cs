/*
 * Shortens access to the shared instances, looked up at each use.
 */
namespace Tollaven;

public static partial class The
{
    public static CustomerSpawner Customers => CustomerSpawner.Instance;
    public static CustomerComponents CarriedThings => CustomerComponents.Instance;
}

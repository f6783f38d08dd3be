/*
 * Lets other code reach the single Fairway as The.Fairway.
 */
namespace Tollaven;

public static partial class The
{
    public static Fairway Fairway => Fairway.Instance;
}

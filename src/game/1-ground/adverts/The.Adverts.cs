/*
 * Gives the advert singletons short names that forward to their Instance.
 */
namespace Tollaven;

public static partial class The
{
    public static AdMediationManager AdMediation => AdMediationManager.Instance;
    public static RewardedAds RewardedAds => RewardedAds.Instance;
}

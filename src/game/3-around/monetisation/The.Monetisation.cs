/*
 * Gives short names to the advert and promotion singletons. MonetisationArea and PromotionArea add
 * these components in Start, and each property reads Instance again on every use.
 */
namespace Tollaven;

public static partial class The
{
    public static ForcedAds ForcedAds => ForcedAds.Instance;
    public static BannerAds BannerAds => BannerAds.Instance;
    public static InterstitialAds InterstitialAds => InterstitialAds.Instance;
    public static AppOpenAds AppOpenAds => AppOpenAds.Instance;
    public static ConnectionWatch Connection => ConnectionWatch.Instance;
    public static CrossPromo CrossPromo => CrossPromo.Instance;
    public static NoticationManager Reminders => NoticationManager.Instance;
    public static RateUsManager RateUs => RateUsManager.Instance;
}

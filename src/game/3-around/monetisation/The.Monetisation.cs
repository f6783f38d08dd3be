namespace Tollaven;

public static partial class The
{
    public static BannerAds BannerAds => BannerAds.Instance;
    public static InterstitialAds InterstitialAds => InterstitialAds.Instance;
    public static CrossPromo CrossPromo => CrossPromo.Instance;
    public static NoticationManager Reminders => NoticationManager.Instance;
    public static RateUsManager RateUs => RateUsManager.Instance;
}

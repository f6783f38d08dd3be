namespace Tollaven.Play;

sealed class AdFacts : IFacts
{
    public Fact[] All =>
    [
        new("banner", _ => BannerAds.Active?.IsBannerVisible == true ? 1 : 0),
        new("interstitials", _ => Game.Store.Get(JourneyAnalytics.InterCountKey, 0)),
        new("offline", _ => ConnectionWatch.Offline ? 1 : 0),
    ];
}

using Tollaven.Engine;

namespace Tollaven;

/// <summary>Forced adverts, the connection that they need, and the keys for offers and the VIP pass.</summary>
public sealed class MonetisationArea : Area
{
    public override KeyBinding[] Keys =>
    [
        new("offer", "O"),
        new("vip", "V"),
        new("manage subscription", "M") { In = "offers and store" },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Services", "Casino_Left") { Run = () => The.ForcedAds.Unlock() },
        new("Services", "Interstitial_Due") { Run = () => The.InterstitialAds.MakeInterstitialDue() },
        new("Services", "network")
        {
            Value = () => !The.Connection.Unplugged,
            SetSwitch = on => The.Connection.Unplugged = !on,
        },
        new("Services", "ads")
        {
            Value = () => Adverts.Forced,
            SetSwitch = ForcedAds.SetForcedAds,
        },
    ];

    public override void Start(Scene lasting)
    {
        var node = lasting.Add(new Node("Forced adverts"));
        node.Add(new ForcedAds());
        node.Add(new InterstitialAds());
        node.Add(new BannerAds());
        node.Add(new AppOpenAds());
        node.Add(new ConnectionWatch());
    }

    // The lessons include the first visit to the casino. Leaving it unlocks the banner.
    public override void SkipLessons(Store store) => store.Set(ForcedAds.CasinoExitAdsUnlockedKey, true);
}

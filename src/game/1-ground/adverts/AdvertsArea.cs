using Tollaven.Engine;

namespace Tollaven;

/// <summary>Adverts that reward players for watching, and the VIP pass, which gives the same rewards without them.</summary>
public sealed class AdvertsArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Services", "Watch_Advert") { Run = () => The.RewardedAds.TryShowRewardedAd("Debug") },
        new("Services", "vip")
        {
            Value = () => StationVip.IsActive,
            SetNumber = days => StationVip.Extend(Game.App.Calendar.Utc.AddDays(days)),
        },
    ];

    public override void Start(Scene lasting)
    {
        var node = lasting.Add(new Node("Adverts"));
        node.Add(new AdMediationManager());
        node.Add(new RewardedAds());
        node.Every(1, StationVip.Tick);
    }
}

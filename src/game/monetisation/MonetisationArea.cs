using Tollaven.Engine;

namespace Tollaven;

/// <summary>Store, spots and the VIP pass, and the stand-ins that answer for the world outside.</summary>
public sealed class MonetisationArea : Area
{
    public override KeyBinding[] Keys =>
    [
        new("offer", "O"),
        new("vip", "V"),
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Services", "Watch_Spot") { Run = () => AdMediationManager.Instance?.TryShowRewardedAd("Debug") },
        new("Services", "Casino_Left") { Run = () => AdMediationManager.Instance?.OnCasinoExited() },
        new("Services", "buy") { Set = productId => Services.Store.Purchase(productId) },
        new("Services", "ads")
        {
            Value = () => AdMediationManager.ForcedAds,
            Set = value => AdMediationManager.Instance?.SetForcedAds(value is "on" or "1" or "True"),
        },
        new("Services", "vip")
        {
            Value = () => StationVip.IsActive,
            SetNumber = days => StationVip.Extend(Game.App.Calendar.Utc.AddDays(days)),
        },
    ];

    public override void Start(Scene lasting) => Services.Start();
}

using System.Numerics;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The lesson of each rented shop: cross the road and buy the first star.</summary>
sealed class ShopLesson : ServiceLesson
{
    const int OnTheWay = 0, AtTheCard = 1;
    static readonly Vector3 eyeLevel = new(0, 1.6f, 0);

    ShopRenovation renovation = null!;

    public override string AnalyticsName => PascalCase(renovation.Shop.Id);

    protected override bool IsDue()
    {
        var found = ActiveSet<ShopRenovation>.First(static each => each.IsOwned && !Flags.Saved(ShopDone(each.Shop.Id)));
        renovation = found!;
        return found != null;
    }

    protected override bool Advance()
    {
        if (renovation.FirstUpgradeDone)
            Finish(ShopDone(renovation.Shop.Id));
        Stage = renovation.Contains(The.Player.Feet) ? AtTheCard : OnTheWay;
        return Tablet.isOpen || The.Cash.CanPay(renovation.FirstUpgradePrice) && !IsPlayerBusy;
    }

    public override void Guide()
    {
        var (title, way) = renovation.Shop.Visit;
        if (Stage == AtTheCard)
        {
            if (!The.Guidance.CloseTablet())
            {
                The.Guidance.UI(renovation.Card!.OnboardingUpgradeButton, "CLEAR THE ROOM",
                    "Tap Upgrade to clear out the old room. Every upgrade brings more guests and more rent.");
            }
        }
        else if (!The.Guidance.CloseTablet(title, renovation.Shop.CloseTablet))
            The.Guidance.World(The.Guidance.Marker(renovation.Gate + eyeLevel), title, way, dim: false);
    }
}

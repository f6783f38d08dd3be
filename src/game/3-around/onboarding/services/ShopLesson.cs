using System.Numerics;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The lesson of each rented shop: cross the road and buy the first star.</summary>
sealed class ShopLesson : ServiceLesson
{
    const int OnTheWay = 0, AtTheCard = 1;
    static readonly Vector3 eyeLevel = new(0, 1.6f, 0);

    ShopRenovation renovation = null!;
    bool hasTurned; // the view turns to the shop only once

    public override string AnalyticsName => PascalCase(renovation.Shop.Id);

    protected override bool IsDue()
    {
        var found = ActiveSet<ShopRenovation>.First(static each => each.IsOwned && !Flags.Saved(ShopDone(each.Shop.Id)));
        (renovation, hasTurned) = (found!, false);
        return found != null;
    }

    protected override bool Advance()
    {
        if (renovation.FirstUpgradeDone)
            Finish(ShopDone(renovation.Shop.Id));
        Stage = renovation.Contains(The.Player.Feet) ? AtTheCard : OnTheWay;
        // In another of their shops, players may want to renovate that one first.
        var visited = ActiveSet<ShopRenovation>.First(static each => each.IsOwned && each.Contains(The.Player.Feet));
        if (visited != null && visited != renovation)
            return false;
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
        {
            var gate = The.Guidance.Marker(renovation.Gate + eyeLevel);
            if (hasTurned)
                WaitFor(gate, title, way);
            else
                The.Guidance.World(gate, title, way, dim: false);
            hasTurned |= The.Guidance.HasFocused(gate) && The.Guidance.Focus.HasArrived;
        }
    }
}

using System.Numerics;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The coffee shop's lesson: cross the road and buy the first star.</summary>
sealed class CoffeeShopLesson : ServiceLesson
{
    const int OnTheWay = 0, AtTheCard = 1;
    static readonly Vector3 doorAt = new(-2.6f, 1.6f, 1.2f);

    CoffeeShopUpgradeCard? card;

    public override string AnalyticsName => "CoffeeShop";
    static CoffeeShopRenovation Shop => CoffeeShopRenovation.Active!;

    protected override bool IsDue() => !Flags.Saved(CoffeeDone) && StationExpansions.IsOwned(CoffeeShopRenovation.Id);

    protected override bool Advance()
    {
        if (Shop.FirstUpgradeDone)
            Finish(CoffeeDone);
        Stage = Shop.Contains(The.Player.Feet) ? AtTheCard : OnTheWay;
        return Tablet.isOpen || !Shop.Busy && The.Cash.CanPay(Shop.FirstUpgradePrice) && !IsPlayerBusy;
    }

    public override void Guide()
    {
        if (Stage == AtTheCard)
        {
            card ??= (CoffeeShopUpgradeCard)Shop.Scene.Part(CoffeeShopUpgradeCard.Title);
            if (!The.Guidance.CloseTablet())
            {
                The.Guidance.UI(card.OnboardingUpgradeButton, "CLEAR THE ROOM",
                    "Tap Upgrade to clear out the old room. Every upgrade brings more guests and more rent.");
            }
        }
        else if (!The.Guidance.CloseTablet("VISIT YOUR COFFEE SHOP", "Close the tablet. Your coffee shop is across the road."))
        {
            The.Guidance.World(The.Guidance.Marker(Shop.Node.ToWorld(doorAt)), "VISIT YOUR COFFEE SHOP",
                "Walk across the road to your coffee shop. Its upgrades show when you get there.", dim: false);
        }
    }
}

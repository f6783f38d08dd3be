using Tollaven.Engine;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>Shows the sign that pays out the coffee shop's rent, once there is enough to be worth the walk.</summary>
sealed class RentLesson : ServiceLesson
{
    const int RentLessonAt = 40;

    Node? rentSign;

    public override string AnalyticsName => "ShopRent";
    static CoffeeShopRenovation Shop => CoffeeShopRenovation.Active!;

    protected override bool IsDue() =>
        !Flags.Saved(RentDone) && StationExpansions.IsOwned(CoffeeShopRenovation.Id) && Shop.Rent >= RentLessonAt;

    protected override bool Advance()
    {
        if (Flags.Saved(RentDone))
            Finish(RentDone);
        else if (Shop.Rent == 0)
            Drop();
        return !Shop.Busy && MayInterrupt;
    }

    public override void Guide()
    {
        if (The.Guidance.CloseTablet())
            return;
        The.Guidance.World(rentSign ??= Shop.Node.InChildren<CoffeeShopRentSign>().First().Node, "COLLECT YOUR RENT",
            "Your shop has earned rent. Walk to the sign on its window and tap the hand button to collect it.", dim: false);
    }
}

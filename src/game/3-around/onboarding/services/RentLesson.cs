using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>Shows the sign that pays out a shop's rent, once there is enough to be worth the walk.</summary>
sealed class RentLesson : ServiceLesson
{
    const int RentLessonAt = 40;

    ShopRenovation? shop;

    public override string AnalyticsName => "ShopRent";

    protected override bool IsDue() =>
        !Flags.Saved(RentDone) && (shop = ActiveSet<ShopRenovation>.First(static each => each.Rent >= RentLessonAt)) != null;

    protected override bool Advance()
    {
        if (Flags.Saved(RentDone))
            Finish(RentDone);
        else if (shop!.Rent == 0)
            Drop();
        return MayInterrupt;
    }

    public override void Guide()
    {
        if (The.Guidance.CloseTablet())
            return;
        The.Guidance.World(shop!.Node.Part("Rent sign"), "COLLECT YOUR RENT",
            "Your shop has earned rent. Walk to the sign on its window and tap the hand button to collect it.", dim: false);
    }
}

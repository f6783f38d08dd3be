namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    // Escape does not close this window.
    bool TakeAwayReport()
    {
        if (!OnboardingModalScope.OpenViews.Contains("rent_away"))
            return false;
        visitor.Tap("1");
        visitor.Wait(1);
        return true;
    }

    bool CollectRent()
    {
        if (CoffeeShopRenovation.Active is not { RentFull: true } shop)
            return false;
        PutDown();
        WalkTo(visitor.PlaceOf("coffee-shop-door"), 0.3f);
        UseThing(shop.Node.Find("Rent sign")!);
        return true;
    }
}

namespace Tollaven;

public static partial class The
{
    public static TabletShopUI Tablet => Orders.orderComputerUI.OnboardingTablet;
}

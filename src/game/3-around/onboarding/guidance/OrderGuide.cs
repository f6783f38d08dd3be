namespace Tollaven;

/// <summary>Shows which button to press next on the open tablet, until the order is paid.</summary>
static class OrderGuide
{
    public static void ToFuel(OrderItemData fuel) =>
        To(fuel, new("CHOOSE FUEL", "Open the Fuel Products tab, then the Fuel tab, to order fuel."), "Add one fuel pack to your cart.");

    public static void ToSnack(OrderItemData snack) =>
        To(snack, new("CHOOSE PRODUCTS", "Open the Market tab, then the Snacks tab, to order snacks."),
            The.Guidance.Fill("Add the {0} from the Snacks tab to your cart.", snack.itemName));

    public static void ToDrink(OrderItemData drink, string add) =>
        To(drink, new("CHOOSE PRODUCTS", "Open the Market tab, then the Drinks tab, to order drinks."), add);

    /// <param name="way">How to find the product's tab.</param>
    /// <param name="add">How to add the product to the cart.</param>
    /// <param name="pay">How to pay.</param>
    public static void To(OrderItemData data, Instruction way, string add, string pay = "Tap the cart checkout button to buy your order.")
    {
        var (tablet, cart) = (The.Tablet, The.Orders.orderCartManager);
        if (tablet.NavigationForOnboarding(data) is { } tab)
            The.Guidance.UI(tab, way.Title, way.Body);
        else if (cart.OnboardingMissingFunds > 0)
        {
            The.Guidance.UI(tablet.Cart.OnboardingClearButton, "CLEAR YOUR CART", data.isFuel
                ? "Your cart costs more than you have. Clear it, then add one fuel pack."
                : "Your cart costs more than you have. Clear it first.");
        }
        else if (cart.HasOrderFor(data))
            The.Guidance.UI(tablet.Cart.OnboardingBuyButton, "PLACE YOUR ORDER", pay);
        else
        {
            var card = tablet.Goods.CardOf(data);
            if (!tablet.Goods.IsInSight(card))
                tablet.Goods.Reveal(data);
            The.Guidance.UI(card.buyButton, "ADD TO YOUR CART", add);
        }
    }
}

using static Tollaven.CounterGuide;

namespace Tollaven;

/// <summary>The first customers at the register. Each one comes as soon as there is room.</summary>
sealed class FirstCustomers : FirstDayPart
{
    const double SpawnsEvery = 0.35;

    readonly Throttle spawns = new(SpawnsEvery);

    public bool GoToRegister()
    {
        SpawnSoon();
        return Approach(Register, "YOUR FIRST CUSTOMERS", "Walk to the register and tap the counter. You can wait here for a customer.");
    }

    /// <summary>Returns true once this many customers have paid.</summary>
    public bool Serve(int number)
    {
        if (FirstDayNotes.MarketPaid >= number)
            return true;
        SpawnSoon();
        if (!Approach(Register, "SERVE YOUR CUSTOMER", "Return to the register and tap the counter."))
            return false;

        if (GuidePayment())
            return false;
        if (Register.paymentList is [var product, ..])
            The.Guidance.World(product.Node, "SCAN THE PRODUCTS", "Tap each product on the counter to scan it.");
        else if (Register.paymentObject is { } payment)
        {
            The.Guidance.World(payment, Register.paymentType == PaymentType.Card ? "TAKE THE CARD" : "TAKE THE CASH",
                "Tap the payment in your customer's hand.");
        }
        else if (Register.currentAI == null || Register.PaymentAccepted)
            The.Guidance.Guide("YOUR NEXT CUSTOMER", "Wait at the register. Your customer will bring their products to the counter.");
        else
            The.Guidance.Guide("SCAN THE PRODUCTS", "Tap each product on the counter to scan it."); // the last product is being bagged
        return false;
    }

    void SpawnSoon()
    {
        if (spawns.Allows(Game.App.Real))
            The.Customers.SpawnOnboardingCustomer();
    }
}

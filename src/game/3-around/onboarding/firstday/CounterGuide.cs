namespace Tollaven;

/// <summary>Guides the player to a counter, through a payment, and out again.</summary>
static class CounterGuide
{
    public static ServicePointManager Register => The.Station.servicePoint;

    /// <summary>Returns true once the player stands behind the counter.</summary>
    public static bool Approach(CheckoutCounter counter, string title, string body)
    {
        if (counter.IsPlayerUsing)
            return true;
        if (!Register.IsPlayerUsing)
        {
            if (!The.Guidance.FreeHands())
                The.Guidance.World(counter.TutorialPoint, title, body);
        }
        else if (!GuidePayment())
            LeaveRegister(); // the player went to the register instead of the fuel counter
        return false;
    }

    /// <summary>Explains the open payment screen. Returns false if none is open.</summary>
    public static bool GuidePayment()
    {
        if (The.PaymentScreens.Open is CashPayment cash)
        {
            The.Guidance.UI(cash.NextButton, "GIVE THE RIGHT CHANGE",
                The.Guidance.Fill("Return {0} in change. Follow the hand, then confirm the payment.", cash.moneyChange));
            return true;
        }
        if (The.PaymentScreens.Open is not CreditCardPayment card)
            return false;
        The.Guidance.UI(card.NextButton, "TAKE A CARD PAYMENT", The.Guidance.Fill("Enter {0} on the card terminal, then tap OK.",
            card.totalPrice));
        return true;
    }

    public static bool LeaveRegister() => Leave(Register, "LEAVE THE REGISTER", "Tap the exit button to return to your station.");

    /// <summary>Returns true once the player has left the counter.</summary>
    public static bool Leave(CheckoutCounter counter, string title, string body)
    {
        The.Guidance.UI(counter.ExitButton, title, body);
        return !counter.IsPlayerUsing;
    }
}

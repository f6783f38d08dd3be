namespace Tollaven;

/// <summary>Leads the player to a counter, through a payment, and away again.</summary>
static class CounterGuide
{
    public static ServicePointManager Register => The.Station.servicePoint;

    /// <summary>True once he stands behind it.</summary>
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
            LeaveRegister(); // he has gone back to his shoppers
        return false;
    }

    /// <summary>False while no customer of the market waits for his change or for the card's sum.</summary>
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

    /// <summary>True once he has left it.</summary>
    public static bool Leave(CheckoutCounter counter, string title, string body)
    {
        The.Guidance.UI(counter.ExitButton, title, body);
        return !counter.IsPlayerUsing;
    }
}

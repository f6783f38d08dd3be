namespace Tollaven;

/// <summary>Leads the player to a counter, through a payment, and away again.</summary>
static class CounterGuide
{
    public static ServicePointManager Register => The.Station.servicePoint;

    static Guidance Guidance => The.Lessons.Guidance;

    /// <summary>True once he stands behind it.</summary>
    public static bool Approach(CheckoutCounter counter, string title, string body)
    {
        if (counter.IsPlayerUsing)
            return true;
        if (!Register.IsPlayerUsing)
        {
            if (!Guidance.FreeHands())
                Guidance.World(counter.TutorialPoint, title, body);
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
            Guidance.UI(cash.NextButton, "GIVE THE RIGHT CHANGE",
                Guidance.Fill("Return {0} in change. Follow the hand, then confirm the payment.", cash.moneyChange));
            return true;
        }
        if (The.PaymentScreens.Open is not CreditCardPayment card)
            return false;
        Guidance.UI(card.NextButton, "TAKE A CARD PAYMENT", Guidance.Fill("Enter {0} on the card terminal, then tap OK.",
            card.totalPrice));
        return true;
    }

    public static bool LeaveRegister() => Leave(Register, "LEAVE THE REGISTER", "Tap the exit button to return to your station.");

    /// <summary>True once he has left it.</summary>
    public static bool Leave(CheckoutCounter counter, string title, string body)
    {
        Guidance.UI(counter.ExitButton, title, body);
        return !counter.IsPlayerUsing;
    }
}

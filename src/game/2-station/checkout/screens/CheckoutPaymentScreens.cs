namespace Tollaven;

/// <summary>
/// The two screens on which the player settles payments, at whichever counter he stands. They are no windows: the world goes on.
/// </summary>
public sealed class CheckoutPaymentScreens : Singleton<CheckoutPaymentScreens>
{
    public CashPayment cash { get; private set; } = null!;
    public CreditCardPayment card { get; private set; } = null!;

    public PaymentScreen? Open => cash.Active ? cash : card.Active ? card : null;
    public static bool AnyOpen => Active?.Open != null;

    protected override void Created()
    {
        base.Created();
        (cash, card) = (Add(new CashPayment()), Add(new CreditCardPayment()));
    }

    public void Close()
    {
        cash.Close();
        card.Close();
    }
}

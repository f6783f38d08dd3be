namespace Tollaven;

/// <summary>
/// The two screens on which the player handles payments, at all counters. They aren't windows, so the station doesn't pause.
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

    protected override void Update() => App.Input.KeepsTypingOrder = Open != null;

    public void Close()
    {
        cash.Close();
        card.Close();
    }
}

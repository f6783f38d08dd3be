using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// What the customer gave has to be settled here. It is confirmed only once it is right to the cent, so nobody loses money by a slip.
/// </summary>
public abstract class PaymentScreen(string name, Finish face) : CheckoutPanel(name, face)
{
    Action? accepted;

    /// <summary>The press that brings the player nearer to the right amount; OK once he is there.</summary>
    public abstract Button NextButton { get; }
    protected abstract bool IsRight { get; }

    protected void Open(Action accepted)
    {
        this.accepted = accepted;
        SlideIn();
        Show();
    }

    protected abstract void Show();

    /// <summary>False while the amount is wrong.</summary>
    public bool Accept()
    {
        if (!Active || !IsRight)
            return false;
        Close();
        accepted!();
        return true;
    }
}

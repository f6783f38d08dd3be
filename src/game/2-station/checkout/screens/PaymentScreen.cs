using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A screen on which the player handles a payment. It can only be confirmed when the amount is right to the cent, so that nobody loses
/// money by mistake.
/// </summary>
public abstract class PaymentScreen(string name, Finish face) : CheckoutPanel(name, face)
{
    Action? accepted;

    /// <summary>The button to press next to reach the right amount. Once the amount is right, that is the OK button.</summary>
    public abstract Button NextButton { get; }
    protected abstract bool IsRight { get; }

    protected void Open(Action accepted)
    {
        this.accepted = accepted;
        SlideIn();
        Show();
    }

    protected abstract void Show();

    /// <summary>Returns false if the amount is wrong.</summary>
    public bool Accept()
    {
        if (!Active || !IsRight)
            return false;
        Close();
        accepted!();
        return true;
    }
}
